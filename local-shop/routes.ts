import type { Routes } from './call';
import { accountRoutes } from './routes/account';
import { addressRoutes } from './routes/address';
import { boughtRoutes } from './routes/bought';
import { cartRoutes } from './routes/cart';
import { categoryRoutes } from './routes/category';
import { checkoutRoutes } from './routes/checkout';
import { couponRoutes } from './routes/coupon';
import { customerRoutes } from './routes/customer';
import { discoveryRoutes } from './routes/discovery';
import { orderRoutes } from './routes/order';
import { packingRoutes } from './routes/packing';
import { paymentRoutes } from './routes/payment';
import { pointRoutes } from './routes/points';
import { productRoutes } from './routes/product';
import { programmeRoutes } from './routes/programmes';
import { replacementRoutes } from './routes/replacement';
import { rewardsRoutes } from './routes/rewards';
import { searchRoutes } from './routes/search';
import { serviceRoutes } from './routes/service';
import { settingsRoutes } from './routes/settings';
import { startRoutes } from './routes/start';
import { thirdLoginRoutes } from './routes/third-login';
import { wishlistRoutes } from './routes/wishlist';

/** All routes of the shop. Each server area has its own file. */
export const routes: Routes = {
  ...accountRoutes,
  ...addressRoutes,
  ...boughtRoutes,
  ...cartRoutes,
  ...categoryRoutes,
  ...checkoutRoutes,
  ...couponRoutes,
  ...customerRoutes,
  ...discoveryRoutes,
  ...orderRoutes,
  ...packingRoutes,
  ...paymentRoutes,
  ...pointRoutes,
  ...productRoutes,
  ...programmeRoutes,
  ...replacementRoutes,
  ...rewardsRoutes,
  ...searchRoutes,
  ...serviceRoutes,
  ...settingsRoutes,
  ...startRoutes,
  ...thirdLoginRoutes,
  ...wishlistRoutes,
};

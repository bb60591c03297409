import type { Routes } from './call';
import { categoryRoutes } from './routes/category';
import { productRoutes } from './routes/product';
import { wishlistRoutes } from './routes/wishlist';

/** Every path that the shop answers, one file per server area. */
export const routes: Routes = {
  ...categoryRoutes,
  ...productRoutes,
  ...wishlistRoutes,
import { settings } from './routes/settings';
import { start } from './routes/start';
import { customer } from './routes/customer';
import { thirdLogin } from './routes/third-login';
import { cart } from './routes/cart';
import { coupon } from './routes/coupon';
import { account } from './routes/account';
  ...account,
  ...cart,
  ...coupon,
  ...customer,
  ...settings,
  ...start,
  ...thirdLogin,
};

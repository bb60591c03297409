import type { Routes } from './call';
import { categoryRoutes } from './routes/category';
import { productRoutes } from './routes/product';
import { wishlistRoutes } from './routes/wishlist';

/** Every path that the shop answers, one file per server area. */
export const routes: Routes = {
  ...categoryRoutes,
  ...productRoutes,
  ...wishlistRoutes,
};

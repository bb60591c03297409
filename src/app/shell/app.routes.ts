/*
 * Maps URL paths to lazily loaded screens. Two tables hold a loader per path; `appRoutes` turns
 * their entries into routes in table order and adds `LoginGuard` to those of `CUSTOMER_PAGES`.
 * After them come the start-up page, the redirects, the empty path and `**`. The router takes the
 * first route that matches, so `**` must stay last, and a path listed in both tables would open
 * through `PAGES`, without `LoginGuard`.
 */
import { LoadChildren, Routes } from '@angular/router';
import { LoginGuard } from './login-guard';
import { removedPageGuard } from './removed-page-guard';
import { StartUpPage } from './start-up/start-up.page';

/**
 * The `import()` sits inside a function so that the download starts when the router calls it. A
 * bare `import()` here would fetch the page while the application starts. It has a name because
 * two paths share it, with and without `:id`.
 */
const loadPromotion = () =>
  import('../features/home/promotion-index/promotion-index.page').then((m) => m.PromotionIndexPageModule);
/**
 * `IonicRouteStrategy` keeps the current page if both the route and its path parameters are the
 * same, and query parameters don't count. Going from `product/detail/5` to `product/detail/6`
 * therefore opens a second page, while a change from `product/detail?x=5` to `product/detail?x=6`
 * would stay on the first. That is why the path with `:id` exists beside the plain one.
 */
export const loadProductDetail = () =>
  import('../features/product/detail/product-detail.page').then((m) => m.ProductDetailPageModule);
/**
 * The router remembers the loaded result per route object, and the two paths of this loader are
 * two objects. So the function can run twice, once for `product-list` and once for
 * `product-list/:id`; the second `import()` gets the module that is already there.
 */
const loadProductList = () =>
  import('../features/catalogue/product-list/product-list.page').then((m) => m.ProductListPageModule);
const loadPhotoSearch = () =>
  import('../features/search/img-search-list/img-search-list.page').then((m) => m.ImgSearchListPageModule);
const loadSimilar = () => import('../features/catalogue/similar/similar.page').then((m) => m.SimilarPageModule);
const loadBrowsingHistory = () =>
  import('../features/history/history-browsing.page').then((m) => m.HistoryBrowsingPageModule);
const loadReplacementList = () =>
  import('../features/replacement/list/replacement-list.page').then((m) => m.ReplacementListPageModule);

/**
 * Shared by the route `check-out` and by `loadCart`, which calls it ahead of time. It must
 * therefore do no more than load code: anything else in here would also happen for visitors who
 * only look at their cart.
 */
const loadCheckout = () => import('../features/checkout/check-out.page').then((m) => m.CheckOutPageModule);
/** Loads the cart, and after 2 seconds the checkout, which most customers open next. */
export const loadCart = () => {
  // The 2 seconds count from the call, not from the end of the cart's own download: the cart
  // starts at 0 ms and the checkout at 2000 ms, so on a slow connection both can run at once. The
  // `catch` keeps a failed early load from becoming an unhandled rejection. Nothing is lost by it,
  // because the route `check-out` calls `loadCheckout` itself and meets its own error. This step
  // opens no page, so `LoginGuard` isn't asked.
  setTimeout(() => loadCheckout().catch(() => undefined), 2000);
  // The router waits for this promise alone. The timer above neither delays the cart nor makes it
  // fail.
  return import('../features/cart/cart.page').then((m) => m.CartPageModule);
};

/**
 * `LoginGuard` belongs to the route `myaccount`, not to this loader. Another route that uses the
 * exported function gets no guard unless it declares one itself.
 */
export const loadMyAccount = () =>
  import('../features/account/myaccount/myaccount.page').then((m) => m.MyaccountModule);

/** Screens that everyone can open, by path. */
const PAGES: Record<string, LoadChildren> = {
  // A loader has to resolve to a `Routes` array or an NgModule, so the `then` picks that one
  // export from the loaded file. The children it brings match the rest of the URL: of `tabs/home`,
  // which the left menu opens, this entry takes `tabs` and leaves `home` to them.
  tabs: () => import('./tabs/tabs.page').then((m) => m.TabsPageModule),
  'product/detail': loadProductDetail,
  'product/detail/:id': loadProductDetail,
  // full-screen advertisement at the start
  'ads-coupon': () => import('../features/programmes/ads-coupon/ads-coupon.page').then((m) => m.AdsCouponPageModule),
  // Also the target of the redirects `pcard` and `pacy`: `pcard` becomes `payment/pcard`, this
  // entry takes `payment`, and the loaded routes have to match `pcard`. The redirects are
  // relative, so query parameters survive: `pcard?a=1` arrives as `payment/pcard?a=1`. If this key
  // changes, both redirects must change with it.
  payment: () => import('../features/payment/payment.page').then((m) => m.PaymentPageModule),
  'delivery-fee': () =>
    import('../features/checkout/delivery-fee/delivery-fee.page').then((m) => m.DeliveryFeePageModule),
  'zv-country': () => import('../features/address/pickers/zv-country.page').then((m) => m.ZvCountryPageModule),
  'promotion-index': loadPromotion,
  'promotion-index/:id': loadPromotion,
  'product-list': loadProductList,
  'product-list/:id': loadProductList,
  // Paths are compared by whole segments, not by characters. So `product-list` above doesn't catch
  // `product-list-account` below, though the one text begins with the other.
  filter: () => import('../features/catalogue/filter/filter.page').then((m) => m.FilterPageModule),
  // target of some links: only offers other ways to continue
  'product-list-account': () =>
    import('../features/catalogue/product-list-account/product-list-account.page').then(
      (m) => m.ProductListAccountPageModule,
    ),
  // form to create or change a wish list
  'wish-list-dir': () => import('../features/wish-lists/wish-list-dir.page').then((m) => m.WishListDirPageModule),
  // Opens without `LoginGuard`, unlike `coupon` and `point` from the same folder. The table an
  // entry stands in makes the whole difference: moving it to `CUSTOMER_PAGES` would add the guard.
  cash: () => import('../features/rewards/cash/cash.page').then((m) => m.CashPageModule),
  // `LeftMenuComponent` opens this path by its text. A key renamed here alone would send that menu
  // entry to `**` and `removedPageGuard`.
  setting: () => import('../features/account/settings/setting.page').then((m) => m.SettingPageModule),
  currency: () => import('../features/account/settings/currency.page').then((m) => m.CurrencyPageModule),
  'contact-us': () => import('../features/service/contact-us/contact-us.page').then((m) => m.ContactUsPageModule),
  'new-category': () =>
    import('../features/catalogue/categories/new-category.page').then((m) => m.NewCategoryPageModule),
  search: () => import('../features/search/search/search.page').then((m) => m.SearchPageModule),
  language: () => import('../features/account/settings/language.page').then((m) => m.LanguagePageModule),
  cart: loadCart,
  'cart/:id': loadCart,
  'reset-password': () =>
    import('../features/signin/reset-password/reset-password.page').then((m) => m.ResetPasswordPageModule),
  // name, password and e-mail address of the customer
  'acount-setting': () =>
    import('../features/signin/acount-setting/acount-setting.page').then((m) => m.AcountSettingPageModule),
  'address-book-edit': () =>
    import('../features/address/address-book-edit/address-book-edit.page').then((m) => m.AddressBookEditPageModule),
  'discovery-info': () =>
    import('../features/discovery/project/discovery-info.page').then((m) => m.DiscoveryInfoPageModule),
  'discovery-list': () =>
    import('../features/discovery/projects/discovery-list.page').then((m) => m.DiscoveryListPageModule),
  'history-browsing': loadBrowsingHistory,
  'history-browsing/:id': loadBrowsingHistory,
  'picture-slide': () =>
    import('../shared/picture-slide/picture-slide.component').then((m) => m.PictureSlidePageModule),
  'delete-account': () =>
    import('../features/signin/delete-account/delete-account.page').then((m) => m.DeleteAccountPageModule),
  'img-search-list': loadPhotoSearch,
  'img-search-list/:id': loadPhotoSearch,
  similar: loadSimilar,
  'similar/:id': loadSimilar,
  'you-may-also-like': () =>
    import('../features/catalogue/you-may-also-like/you-may-also-like.page').then((m) => m.YouMayAlsoLikePageModule),
  'new-user': () => import('../features/programmes/new-user/new-user.page').then((m) => m.NewUserPageModule),
  'find-similar': () =>
    import('../features/catalogue/find-similar/find-similar.page').then((m) => m.FindSimilarPageModule),
  'customer-imgs-list': () =>
    import('../features/product/feedback/customer-imgs-list.page').then((m) => m.CustomerImgsListPageModule),
  'customer-questions-list': () =>
    import('../features/product/feedback/customer-questions-list.page').then((m) => m.CustomerQuestionsListPageModule),
  'featured-reviews-list': () =>
    import('../features/product/feedback/featured-reviews-list.page').then((m) => m.FeaturedReviewsListPageModule),
  // links a social account to an account of the shop
  'bing-your-zorvani-account': () =>
    import('../features/signin/bing-your-zorvani-account/bing-your-zorvani-account.page').then(
      (m) => m.BingYourZorvaniAccountPageModule,
    ),
  // details of one shipping discount
  'zv-freight-activity': () =>
    import('../features/programmes/freight-activity/zv-freight-activity.page').then(
      (m) => m.ZvFreightActivityPageModule,
    ),
  'in-stock-notice': () =>
    import('../features/product/in-stock-notice/in-stock-notice.page').then((m) => m.InStockNoticePageModule),
  'coupon-index': () =>
    import('../features/rewards/coupon-index/coupon-index.page').then((m) => m.CouponIndexPageModule),
  // unsubscribes from the newsletter
  'cancel-mail': () => import('../features/service/cancel-mail/cancel-mail.page').then((m) => m.CancelMailPageModule),
  'system-upgrade-tabs': () =>
    import('./system-upgrade/system-upgrade-tabs.page').then((m) => m.SystemUpgradeTabsPageModule),
  'system-upgrade-home': () =>
    import('./system-upgrade/system-upgrade-home.page').then((m) => m.SystemUpgradeHomePageModule),
  'brand-list': () => import('../features/brands/brand-list.page').then((m) => m.BrandListPageModule),
  'gift-card': () => import('../features/rewards/gift-card/gift-card.page').then((m) => m.GiftCardPageModule),
  // shipping discounts for a country, and their rules
  'help-freight-activity': () =>
    import('../features/programmes/help-freight-activity/help-freight-activity.page').then(
      (m) => m.HelpFreightActivityPageModule,
    ),
  // new import duties of the European Union, and products to stock up on
  'eu-theme': () => import('../features/home/eu-theme/eu-theme.page').then((m) => m.EuThemePageModule),
};

/** Screens that only signed-in customers can open, by path. */
const CUSTOMER_PAGES: Record<string, LoadChildren> = {
  'only-for-you': () =>
    import('../features/catalogue/only-for-you/only-for-you.page').then((m) => m.OnlyForYouPageModule),
  // bargains that the shop offers to this customer
  'spec-barg': () => import('../features/catalogue/spec-barg/spec-barg.page').then((m) => m.SpecBargPageModule),
  'wish-list': () => import('../features/wish-lists/wish-list.page').then((m) => m.WishListPageModule),
  'wish-list-product': () =>
    import('../features/wish-lists/wish-list-product.page').then((m) => m.WishListProductPageModule),
  // Three redirects end here, and since the router matches the new URL afresh, they pass
  // `LoginGuard` too. `zv-cash-coupon` needs its `pathMatch: 'full'`: with the default prefix
  // match it would also take `zv-cash-coupon/add-coupon`, keep the remaining segment and lead to
  // `coupon/add-coupon` instead of `coupon`.
  coupon: () => import('../features/rewards/coupon/coupon.page').then((m) => m.CouponPageModule),
  'message-detail': () =>
    import('../features/service/message-detail/message-detail.page').then((m) => m.MessageDetailPageModule),
  'message-list': () =>
    import('../features/service/message-list/message-list.page').then((m) => m.MessageListPageModule),
  'order-cancel': () =>
    import('../features/orders/order-cancel/order-cancel.page').then((m) => m.OrderCancelPageModule),
  'order-detail': () =>
    import('../features/orders/order-detail/order-detail.page').then((m) => m.OrderDetailPageModule),
  'order-item': () => import('../features/orders/order-items/order-item.page').then((m) => m.OrderItemPageModule),
  'order-list': () => import('../features/orders/order-list/order-list.page').then((m) => m.OrderListPageModule),
  myaccount: loadMyAccount,
  'order-review': () =>
    import('../features/orders/order-review/order-review.page').then((m) => m.OrderReviewPageModule),
  'cancel-item': () => import('../features/orders/cancel-item/cancel-item.page').then((m) => m.CancelItemPageModule),
  'add-to-wishlist': () =>
    import('../features/wish-lists/add-to-wishlist/add-to-wishlist.page').then((m) => m.AddToWishlistPageModule),
  'check-out': loadCheckout,
  // `canActivate` runs after the router has recognised the URL, and for that it loads the lazy
  // routes. The code of this page is therefore fetched even if `LoginGuard` then refuses to open
  // it.
  point: () => import('../features/rewards/point/point.page').then((m) => m.PointPageModule),
  'address-book': () =>
    import('../features/address/address-book/address-book.page').then((m) => m.AddressBookPageModule),
  'purchase-history': () =>
    import('../features/orders/purchase-history/purchase-history.page').then((m) => m.PurchaseHistoryPageModule),
  'shipping-discount-only-for-you': () =>
    import('../features/catalogue/shipping-discount-only-for-you/shipping-discount-only-for-you.page').then(
      (m) => m.ShippingDiscountOnlyForYouPageModule,
    ),
  'order-item-list': () =>
    import('../features/orders/order-items/order-item-list.page').then((m) => m.OrderItemListPageModule),
  'invite-user': () =>
    import('../features/programmes/invite-user/invite-user.page').then((m) => m.InviteUserPageModule),
  'send-message-detail': () =>
    import('../features/service/send-message-detail/send-message-detail.page').then(
      (m) => m.SendMessageDetailPageModule,
    ),
  'recycle-bin': () => import('../features/wish-lists/recycle-bin.page').then((m) => m.RecycleBinPageModule),
  'replacement-cart': () =>
    import('../features/replacement/cart/replacement-cart.page').then((m) => m.ReplacementCartPageModule),
  'replacement-list': loadReplacementList,
  'replacement-list/:id': loadReplacementList,
  'replacement-delivery': () =>
    import('../features/replacement/delivery/replacement-delivery.page').then((m) => m.ReplacementDeliveryPageModule),
  'replacement-product': () =>
    import('../features/replacement/short-items/replacement-product.page').then((m) => m.ReplacementProductPageModule),
  'replacement-part-order': () =>
    import('../features/replacement/settlement/replacement-part-order.page').then(
      (m) => m.ReplacementPartOrderPageModule,
    ),
  'replacement-refuse-details': () =>
    import('../features/replacement/settlement/replacement-refuse-details.page').then(
      (m) => m.ReplacementRefuseDetailsPageModule,
    ),
  'favorite-brands': () => import('../features/brands/favorite-brands.page').then((m) => m.FavoriteBrandsPageModule),
  'vip-user-info': () =>
    import('../features/programmes/vip-user-info/vip-user-info.page').then((m) => m.VipUserInfoPageModule),
  'saved-inspirations': () =>
    import('../features/discovery/saved/saved-inspirations.page').then((m) => m.SavedInspirationsPageModule),
};

/**
 * All screens, each loaded on first use. Links and messages from the server contain their paths. A segment `:id` only makes
 * the URL unique: pages read their data from the query parameters.
 */
export const appRoutes: Routes = [
  ...Object.entries(PAGES).map(([path, loadChildren]) => ({ path, loadChildren })),
  ...Object.entries(CUSTOMER_PAGES).map(([path, loadChildren]) => ({ path, loadChildren, canActivate: [LoginGuard] })),
  { path: 'start-up', component: StartUpPage },
  { path: 'new-sub-category', redirectTo: 'new-category' },
  { path: 'sub-category', redirectTo: 'new-category' },
  // parts of other pages, which can't be opened by URL: the list of all coupons opens instead
  { path: 'more-coupons', redirectTo: 'coupon' },
  { path: 'zv-cash-coupon', redirectTo: 'coupon', pathMatch: 'full' },
  { path: 'zv-cash-coupon/add-coupon', redirectTo: 'coupon' },
  // payment by card, through two different companies
  { path: 'pcard', redirectTo: 'payment/pcard' },
  { path: 'pacy', redirectTo: 'payment/pacy' },
  // the URL at the start, before `AppComponent` opens the start-up page
  { path: '', pathMatch: 'full', children: [] },
  { path: '**', canActivate: [removedPageGuard], children: [] },
];

import { Routes } from '@angular/router';
import { LoginGuard } from './login-guard';
import { removedPageGuard } from './removed-page-guard';
import { StartUpPage } from './start-up/start-up.page';

const loadPromotion = () =>
  import('../features/home/promotion-index/promotion-index.page').then((m) => m.PromotionIndexPageModule);
export const loadProductDetail = () =>
  import('../features/product/detail/product-detail.page').then((m) => m.ProductDetailPageModule);
const loadProductList = () =>
  import('../features/catalogue/product-list/product-list.page').then((m) => m.ProductListPageModule);
const loadPhotoSearch = () =>
  import('../features/search/img-search-list/img-search-list.page').then((m) => m.ImgSearchListPageModule);

const loadBrowsingHistory = () =>
  import('../features/history/history-browsing.page').then((m) => m.HistoryBrowsingPageModule);

const loadReplacementList = () =>
  import('../features/replacement/list/replacement-list.page').then((m) => m.ReplacementListPageModule);

const loadCheckout = () => import('../features/checkout/check-out.page').then((m) => m.CheckOutPageModule);
/** Loads the cart, and after 2 seconds the checkout, which most customers open next. */
export const loadCart = () => {
  setTimeout(() => loadCheckout().catch(() => undefined), 2000);
  return import('../features/cart/cart.page').then((m) => m.CartPageModule);
};

export const loadMyAccount = () =>
  import('../features/account/myaccount/myaccount.page').then((m) => m.MyaccountModule);

/**
 * All screens by path, each loaded on first use. Links and messages from the server contain these paths. A segment `:id` only
 * makes the URL unique: pages read their data from the query parameters.
 */
export const appRoutes: Routes = [
  { path: 'tabs', loadChildren: () => import('./tabs/tabs.page').then((m) => m.TabsPageModule) },
  { path: 'product/detail', loadChildren: loadProductDetail },
  { path: 'product/detail/:id', loadChildren: loadProductDetail },
  { path: 'start-up', component: StartUpPage },
  // full-screen advertisement at the start
  {
    path: 'ads-coupon',
    loadChildren: () => import('../features/programmes/ads-coupon/ads-coupon.page').then((m) => m.AdsCouponPageModule),
  },
  {
    path: 'payment',
    loadChildren: () => import('../features/payment/payment.page').then((m) => m.PaymentPageModule),
  },
  {
    path: 'delivery-fee',
    loadChildren: () =>
      import('../features/checkout/delivery-fee/delivery-fee.page').then((m) => m.DeliveryFeePageModule),
  },
  {
    path: 'zv-country',
    loadChildren: () => import('../features/address/pickers/zv-country.page').then((m) => m.ZvCountryPageModule),
  },
  { path: 'promotion-index', loadChildren: loadPromotion },
  { path: 'promotion-index/:id', loadChildren: loadPromotion },
  { path: 'product-list', loadChildren: loadProductList },
  { path: 'product-list/:id', loadChildren: loadProductList },
  {
    path: 'filter',
    loadChildren: () => import('../features/catalogue/filter/filter.page').then((m) => m.FilterPageModule),
  },
  {
    path: 'only-for-you',
    loadChildren: () =>
      import('../features/catalogue/only-for-you/only-for-you.page').then((m) => m.OnlyForYouPageModule),
    canActivate: [LoginGuard],
  },
  // target of some links: only offers other ways to continue
  {
    path: 'product-list-account',
    loadChildren: () =>
      import('../features/catalogue/product-list-account/product-list-account.page').then(
        (m) => m.ProductListAccountPageModule,
      ),
  },
  // bargains that the shop offers to this customer
  {
    path: 'spec-barg',
    loadChildren: () => import('../features/catalogue/spec-barg/spec-barg.page').then((m) => m.SpecBargPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'wish-list',
    loadChildren: () => import('../features/wish-lists/wish-list.page').then((m) => m.WishListPageModule),
    canActivate: [LoginGuard],
  },
  // form to create or change a wish list
  {
    path: 'wish-list-dir',
    loadChildren: () => import('../features/wish-lists/wish-list-dir.page').then((m) => m.WishListDirPageModule),
  },
  {
    path: 'wish-list-product',
    loadChildren: () =>
      import('../features/wish-lists/wish-list-product.page').then((m) => m.WishListProductPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'cash',
    loadChildren: () => import('../features/rewards/cash/cash.page').then((m) => m.CashPageModule),
  },
  {
    path: 'coupon',
    loadChildren: () => import('../features/rewards/coupon/coupon.page').then((m) => m.CouponPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'message-detail',
    loadChildren: () =>
      import('../features/service/message-detail/message-detail.page').then((m) => m.MessageDetailPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'message-list',
    loadChildren: () =>
      import('../features/service/message-list/message-list.page').then((m) => m.MessageListPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'order-cancel',
    loadChildren: () =>
      import('../features/orders/order-cancel/order-cancel.page').then((m) => m.OrderCancelPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'order-detail',
    loadChildren: () =>
      import('../features/orders/order-detail/order-detail.page').then((m) => m.OrderDetailPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'order-item',
    loadChildren: () => import('../features/orders/order-items/order-item.page').then((m) => m.OrderItemPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'order-list',
    loadChildren: () => import('../features/orders/order-list/order-list.page').then((m) => m.OrderListPageModule),
    canActivate: [LoginGuard],
  },
  { path: 'myaccount', loadChildren: loadMyAccount, canActivate: [LoginGuard] },
  {
    path: 'order-review',
    loadChildren: () =>
      import('../features/orders/order-review/order-review.page').then((m) => m.OrderReviewPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'cancel-item',
    loadChildren: () => import('../features/orders/cancel-item/cancel-item.page').then((m) => m.CancelItemPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'setting',
    loadChildren: () => import('../features/account/settings/setting.page').then((m) => m.SettingPageModule),
  },
  {
    path: 'currency',
    loadChildren: () => import('../features/account/settings/currency.page').then((m) => m.CurrencyPageModule),
  },
  {
    path: 'contact-us',
    loadChildren: () => import('../features/service/contact-us/contact-us.page').then((m) => m.ContactUsPageModule),
  },
  {
    path: 'add-to-wishlist',
    loadChildren: () =>
      import('../features/wish-lists/add-to-wishlist/add-to-wishlist.page').then((m) => m.AddToWishlistPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'new-category',
    loadChildren: () =>
      import('../features/catalogue/categories/new-category.page').then((m) => m.NewCategoryPageModule),
  },
  { path: 'new-sub-category', redirectTo: 'new-category' },
  { path: 'sub-category', redirectTo: 'new-category' },
  {
    path: 'search',
    loadChildren: () => import('../features/search/search/search.page').then((m) => m.SearchPageModule),
  },
  {
    path: 'language',
    loadChildren: () => import('../features/account/settings/language.page').then((m) => m.LanguagePageModule),
  },
  {
    path: 'check-out',
    loadChildren: loadCheckout,
    canActivate: [LoginGuard],
  },
  { path: 'cart', loadChildren: loadCart },
  { path: 'cart/:id', loadChildren: loadCart },
  {
    path: 'reset-password',
    loadChildren: () =>
      import('../features/signin/reset-password/reset-password.page').then((m) => m.ResetPasswordPageModule),
  },
  {
    path: 'point',
    loadChildren: () => import('../features/rewards/point/point.page').then((m) => m.PointPageModule),
    canActivate: [LoginGuard],
  },
  // name, password and e-mail address of the customer
  {
    path: 'acount-setting',
    loadChildren: () =>
      import('../features/signin/acount-setting/acount-setting.page').then((m) => m.AcountSettingPageModule),
  },
  {
    path: 'address-book',
    loadChildren: () =>
      import('../features/address/address-book/address-book.page').then((m) => m.AddressBookPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'address-book-edit',
    loadChildren: () =>
      import('../features/address/address-book-edit/address-book-edit.page').then((m) => m.AddressBookEditPageModule),
  },
  {
    path: 'purchase-history',
    loadChildren: () =>
      import('../features/orders/purchase-history/purchase-history.page').then((m) => m.PurchaseHistoryPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'discovery-info',
    loadChildren: () =>
      import('../features/discovery/project/discovery-info.page').then((m) => m.DiscoveryInfoPageModule),
  },
  {
    path: 'discovery-list',
    loadChildren: () =>
      import('../features/discovery/projects/discovery-list.page').then((m) => m.DiscoveryListPageModule),
  },
  { path: 'history-browsing', loadChildren: loadBrowsingHistory },
  { path: 'history-browsing/:id', loadChildren: loadBrowsingHistory },
  {
    path: 'shipping-discount-only-for-you',
    loadChildren: () =>
      import('../features/catalogue/shipping-discount-only-for-you/shipping-discount-only-for-you.page').then(
        (m) => m.ShippingDiscountOnlyForYouPageModule,
      ),
    canActivate: [LoginGuard],
  },
  {
    path: 'picture-slide',
    loadChildren: () => import('../shared/picture-slide/picture-slide.component').then((m) => m.PictureSlidePageModule),
  },
  {
    path: 'order-item-list',
    loadChildren: () =>
      import('../features/orders/order-items/order-item-list.page').then((m) => m.OrderItemListPageModule),
    canActivate: [LoginGuard],
  },
  // parts of other pages, which can't be opened by URL: the list of all coupons opens instead
  { path: 'more-coupons', redirectTo: 'coupon' },
  { path: 'zv-cash-coupon', redirectTo: 'coupon', pathMatch: 'full' },
  { path: 'zv-cash-coupon/add-coupon', redirectTo: 'coupon' },
  {
    path: 'delete-account',
    loadChildren: () =>
      import('../features/signin/delete-account/delete-account.page').then((m) => m.DeleteAccountPageModule),
  },
  { path: 'img-search-list', loadChildren: loadPhotoSearch },
  { path: 'img-search-list/:id', loadChildren: loadPhotoSearch },
  {
    path: 'similar',
    loadChildren: () => import('../features/catalogue/similar/similar.page').then((m) => m.SimilarPageModule),
  },
  {
    path: 'similar/:id',
    loadChildren: () => import('../features/catalogue/similar/similar.page').then((m) => m.SimilarPageModule),
  },
  {
    path: 'you-may-also-like',
    loadChildren: () =>
      import('../features/catalogue/you-may-also-like/you-may-also-like.page').then((m) => m.YouMayAlsoLikePageModule),
  },
  {
    path: 'new-user',
    loadChildren: () => import('../features/programmes/new-user/new-user.page').then((m) => m.NewUserPageModule),
  },
  {
    path: 'invite-user',
    loadChildren: () =>
      import('../features/programmes/invite-user/invite-user.page').then((m) => m.InviteUserPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'find-similar',
    loadChildren: () =>
      import('../features/catalogue/find-similar/find-similar.page').then((m) => m.FindSimilarPageModule),
  },
  {
    path: 'customer-imgs-list',
    loadChildren: () =>
      import('../features/product/feedback/customer-imgs-list.page').then((m) => m.CustomerImgsListPageModule),
  },
  {
    path: 'customer-questions-list',
    loadChildren: () =>
      import('../features/product/feedback/customer-questions-list.page').then(
        (m) => m.CustomerQuestionsListPageModule,
      ),
  },
  {
    path: 'featured-reviews-list',
    loadChildren: () =>
      import('../features/product/feedback/featured-reviews-list.page').then((m) => m.FeaturedReviewsListPageModule),
  },
  // links a social account to an account of the shop
  {
    path: 'bing-your-zorvani-account',
    loadChildren: () =>
      import('../features/signin/bing-your-zorvani-account/bing-your-zorvani-account.page').then(
        (m) => m.BingYourZorvaniAccountPageModule,
      ),
  },
  {
    path: 'send-message-detail',
    loadChildren: () =>
      import('../features/service/send-message-detail/send-message-detail.page').then(
        (m) => m.SendMessageDetailPageModule,
      ),
    canActivate: [LoginGuard],
  },
  // details of one shipping discount
  {
    path: 'zv-freight-activity',
    loadChildren: () =>
      import('../features/programmes/freight-activity/zv-freight-activity.page').then(
        (m) => m.ZvFreightActivityPageModule,
      ),
  },
  {
    path: 'in-stock-notice',
    loadChildren: () =>
      import('../features/product/in-stock-notice/in-stock-notice.page').then((m) => m.InStockNoticePageModule),
  },
  {
    path: 'coupon-index',
    loadChildren: () =>
      import('../features/rewards/coupon-index/coupon-index.page').then((m) => m.CouponIndexPageModule),
  },
  // unsubscribes from the newsletter
  {
    path: 'cancel-mail',
    loadChildren: () => import('../features/service/cancel-mail/cancel-mail.page').then((m) => m.CancelMailPageModule),
  },
  {
    path: 'system-upgrade-tabs',
    loadChildren: () => import('./system-upgrade/system-upgrade-tabs.page').then((m) => m.SystemUpgradeTabsPageModule),
  },
  {
    path: 'system-upgrade-home',
    loadChildren: () => import('./system-upgrade/system-upgrade-home.page').then((m) => m.SystemUpgradeHomePageModule),
  },
  {
    path: 'recycle-bin',
    loadChildren: () => import('../features/wish-lists/recycle-bin.page').then((m) => m.RecycleBinPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'replacement-cart',
    loadChildren: () =>
      import('../features/replacement/cart/replacement-cart.page').then((m) => m.ReplacementCartPageModule),
    canActivate: [LoginGuard],
  },
  { path: 'replacement-list', loadChildren: loadReplacementList, canActivate: [LoginGuard] },
  { path: 'replacement-list/:id', loadChildren: loadReplacementList, canActivate: [LoginGuard] },
  {
    path: 'replacement-delivery',
    loadChildren: () =>
      import('../features/replacement/delivery/replacement-delivery.page').then((m) => m.ReplacementDeliveryPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'replacement-product',
    loadChildren: () =>
      import('../features/replacement/short-items/replacement-product.page').then(
        (m) => m.ReplacementProductPageModule,
      ),
    canActivate: [LoginGuard],
  },
  {
    path: 'replacement-part-order',
    loadChildren: () =>
      import('../features/replacement/settlement/replacement-part-order.page').then(
        (m) => m.ReplacementPartOrderPageModule,
      ),
    canActivate: [LoginGuard],
  },
  {
    path: 'replacement-refuse-details',
    loadChildren: () =>
      import('../features/replacement/settlement/replacement-refuse-details.page').then(
        (m) => m.ReplacementRefuseDetailsPageModule,
      ),
    canActivate: [LoginGuard],
  },
  {
    path: 'brand-list',
    loadChildren: () => import('../features/brands/brand-list.page').then((m) => m.BrandListPageModule),
  },
  {
    path: 'favorite-brands',
    loadChildren: () => import('../features/brands/favorite-brands.page').then((m) => m.FavoriteBrandsPageModule),
    canActivate: [LoginGuard],
  },
  // payment by card, through two different companies
  { path: 'pcard', redirectTo: 'payment/pcard' },
  { path: 'pacy', redirectTo: 'payment/pacy' },
  {
    path: 'gift-card',
    loadChildren: () => import('../features/rewards/gift-card/gift-card.page').then((m) => m.GiftCardPageModule),
  },
  {
    path: 'vip-user-info',
    loadChildren: () =>
      import('../features/programmes/vip-user-info/vip-user-info.page').then((m) => m.VipUserInfoPageModule),
    canActivate: [LoginGuard],
  },
  {
    path: 'saved-inspirations',
    loadChildren: () =>
      import('../features/discovery/saved/saved-inspirations.page').then((m) => m.SavedInspirationsPageModule),
    canActivate: [LoginGuard],
  },
  // shipping discounts for a country, and their rules
  {
    path: 'help-freight-activity',
    loadChildren: () =>
      import('../features/programmes/help-freight-activity/help-freight-activity.page').then(
        (m) => m.HelpFreightActivityPageModule,
      ),
  },
  // new import duties of the European Union, and products to stock up on
  {
    path: 'eu-theme',
    loadChildren: () => import('../features/home/eu-theme/eu-theme.page').then((m) => m.EuThemePageModule),
  },
  // the URL at the start, before `AppComponent` opens the start-up page
  { path: '', pathMatch: 'full', children: [] },
  { path: '**', canActivate: [removedPageGuard], children: [] },
];

export enum TrackType {
  None,
  Click,
  AddCart,
  AddWish,
}

/** Tapped element, page or action, as defined by the server. */
export enum TrackPosition {
  None = 0,
  // Home banners and "more" links. NA: "New Arrivals", TR: "Top Rankings", BA1 and BA2: the first two pictures.
  HOMENABA1 = -1,
  HOMENABA2 = -2,
  HOMENAMORE = -3,
  HOMETRBA1 = -20,
  HOMETRBA2 = -21,
  HOMETRMORE = -22,
  // WQ and LPZ: sections that the home page of this app doesn't have
  HOMEWQBA1 = -30,
  HOMEWQBA2 = -31,
  HOMEWQMORE = -32,
  HOMELPZBA1 = -40,
  HOMELPZBA2 = -41,
  HOMELPZMORE = -42,

  HOMEFLASH = -50,
  HOMEFLASHMORE = -51,
  HOMESPECIAL = -56,
  HOMESPECIALMORE = -57,

  DetailBIGSALE = -60,
  DetailBIGSALEMORE = -61,
  // the rich description on the product page, unfolded or folded
  DetailAPlusOPEN = -66,
  DetailAPlusHIDE = -67,

  /** Bought product that the search suggests. */
  HomeBought = -70,
  /** "You may also like" on any page. */
  youmayalsolikeHOME = -71,
  // Page for new customers. Only `NEWUSERCOUPON` is used.
  NEWUERFG = -72,
  FGBUTTON = -73,
  NEWUERCOUPONITM = -74,
  NEWUSERCOUPOBTN = -75,
  NEWUSERCOUPON = -76,
  NEWUER099 = -77,
  NEWUSER099BTN = -78,
  NEWUSER099MORE = -79,
  NEWUERZVWQ = -80,
  NEWUSERZVWQBTN = -81,
  NEWUSERZVWQMORE = -82,

  youmayalsolikeMA = -83,
  willlove = -84,
  SimilarItemsdetail = -85,
  SimilarItemsdetailMORE = -86,
  willloveMORE = -87,
  youmayalsolikeNOResults = -88,
  // Recently viewed products. MA: the page with all of them. DETAIL: also used below empty lists.
  RecentlyViewedMA = -90,
  RecentlyViewedHOME = -91,
  RecentlyViewedHOMEMORE = -92,
  RecentlyViewedDETAIL = -93,
  RecentlyViewedDETAILMORE = -94,
  RecentlyViewedCART = -95,
  RecentlyViewedCARTMORE = -96,
  // Banners inside product lists. The ending is the start of the list's `AreaType`, such as "Bes" for `BestSellers`.
  LISTBANNER_Bes = -97,
  LISTBANNER_New = -98,
  LISTBANNER_Mix = -99,
  LISTBANNER_Pro = -100,
  LISTBANNER_Sma = -101,
  LISTBANNER_Clo = -102,

  FeaturedReviewsMore = -103,
  SendImageFromCamera = -104,
  SendImageFromAlbums = -105,
  AskAQuestion = -106,
  AskAQuestionSubmit = -107,
  ProductQuestionsMore = -108,
  // customers' photos of a product
  ClickPictureUpload = -109,
  ClickPictureMore = -110,
  PictureUploadSuccess = -111,
  ClickBigPicture = -112,

  /** Opens the page for new customers. */
  EnterIntoNUser = -113,
  LongPressToFindSimilar = -114,
  EnterIntoYouMayAlsoLike = -115,

  // pop-ups with coupons, for customers and for visitors ("NotLogin")
  LoginUseCoupons = -116,
  LoginCheckCoupons = -117,
  LoginCloseCoupons = -118,
  NotLoginCloseCoupons = -119,
  NotLoginGetALLCoupons = -120,

  ClickTabsSignIn = -121,
  /** Search page, or a category on the page for new customers. */
  ClickTabsSearch = -122,
  PremiumHome = -123,
  /** The daily sign-in for points. The misspelling is the server's. */
  AppSingIn = -124,
}

/** Pages whose loading time is reported. */
export enum PageType {
  HomePage,
  ProductDetailPage,
  /** Product lists, in spite of the name. */
  ProductDetailListPage,
  CartPage,
  StartUpPage,
  CheckOutPage,
  /** Not a page: the time to place an order. */
  PlaceOrderPage,
  PaymentPage,
  PaymentComplete,
}

/** Kinds of product lists, as defined by the server. Not regions. */
export enum AreaType {
  /** Products of a category. */
  NormalArea = 0,
  NewArrivals = 1,
  BestSellers = 2,
  MixProducts = 3,
  Promotion = 4,
  Jewelry = 5,
  SearchArea = 6,
  DailyDeals = 8,
  SimilarItem = 9,
  Remplacement = 10,
  Christmas = 11,
  OnlineCatalog = 12,
  LearningCenter = 13,
  /** Products for up to 5 US dollars. */
  FixedPriceDeals = 14,
  PropertyProducts = 15,
  Remplacement_SimilarItem = 16,
  /** Clearance, with the title "Big Sale". */
  Closeout = 17,
  SupplierSupport = 18,
  Remplacement_WishList = 19,
  /** Products in small packages. */
  Small_Lot = 20,
  Us_Stock = 21,
  Uk_Stock = 22,
  Product_Detail = 23,
  Sales = 24,
  /** Products in large packages. */
  SeniorPackaging = 26,
  /** Products for up to 3 US dollars. */
  FixedPriceDeals3 = 27,
  Categories = 29,
  /** New arrivals of the second storefront. */
  New = 30,
  /** Sale of the second storefront. */
  Sale = 31,
  Brand = 32,
  Premium = 33,
  Brands = 42,
  /** Products of one supplier, with its description above the list. */
  BrandsQuorbel = 45,
  /** Jewellery findings of a house brand, with a banner about them above the list. */
  BrandsVindreth = 46,
  /** Products of another house brand. */
  BrandsMakuna = 47,
}

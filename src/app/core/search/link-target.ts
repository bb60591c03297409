/** Types of link targets, as defined by the server. Any other value leads to a product list. */
export enum LinkTarget {
  Promotion = 1,
  AppPage = 4,
  WebPage = 5,
}

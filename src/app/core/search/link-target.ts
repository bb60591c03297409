/** Kinds of link targets, agreed with the server. Any other leads to a list of products. */
export enum LinkTarget {
  Promotion = 1,
  AppPage = 4,
  WebPage = 5,
}

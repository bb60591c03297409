/** A page of the help centre, which stands on the shop's web site. */
export interface HelpArticle {
  id: number;
  title: string;
  helpCategoryId: number;
}

/** Article of the help centre on the shop's web site. */
export interface HelpArticle {
  id: number;
  title: string;
  helpCategoryId: number;
}

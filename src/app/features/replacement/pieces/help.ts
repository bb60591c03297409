/** What the shop's help centre says of replacing what an order lacks. */
export const HELP = 'articleId=121&articleIndex=10';

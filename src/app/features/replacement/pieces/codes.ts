/** What the shop's help centre says of replacing what an order lacks. */
export const HELP = 'articleId=121&articleIndex=10';

/** By this number the shop knows who asks for the lines of an order that ran short. */
export const REPLACEMENT_TYPE = 2;

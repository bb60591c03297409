/** By this number the shop knows who asks for the lines of an order that ran short. */
export const REPLACEMENT_TYPE = 2;

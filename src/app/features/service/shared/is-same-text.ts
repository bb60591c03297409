import { plainText } from '../../../core/html';

/** Removes tags and spaces, also tags that were typed and that the server has escaped. */
const toComparable = (text: string) => plainText(plainText(text)).replace(/\s+/g, '');

/** Whether a message on the server has the sent text. The server may return it as HTML, and with other line breaks. */
export const isSameText = (html: string | null | undefined, sent: string): boolean =>
  toComparable(html ?? '') === toComparable(sent);

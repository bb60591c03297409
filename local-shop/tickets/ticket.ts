/** An English text with placeholders that is translated when it is shown. Customers' texts stay as they are. */
export interface TranslatableText {
  text: string;
  args?: string[];
}

export interface TicketFile {
  id: number;
  name: TranslatableText;
  /** File extension with its dot. */
  extension: string;
  bytes: Buffer;
  isDownloaded?: boolean;
}

export interface Message {
  id: number;
  isCustomers: boolean;
  at: Date;
  /** Lines of the text. Empty for a message that only has files. */
  lines: TranslatableText[];
  files: TicketFile[];
  isUnread?: boolean;
}

export interface TicketRecord {
  id: number;
  customerId: number;
  categoryId: number;
  subject: TranslatableText;
  /** Messages, oldest first. */
  messages: Message[];
}

export const lastMessageOf = ({ messages }: TicketRecord) => messages[messages.length - 1];

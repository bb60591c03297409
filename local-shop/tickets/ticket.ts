/** A text with its placeholders still open; the shop has its own texts in all languages, and shows a customer's as typed. */
export interface TranslatableText {
  text: string;
  args?: string[];
}

export interface TicketFile {
  id: number;
  name: TranslatableText;
  /** With its dot. */
  extension: string;
  bytes: Buffer;
  isDownloaded?: boolean;
}

export interface Message {
  id: number;
  isCustomers: boolean;
  at: Date;
  /** Line by line; none for a message of files only. */
  lines: TranslatableText[];
  files: TicketFile[];
  isUnread?: boolean;
}

/** A conversation of a customer with the shop's service. */
export interface TicketRecord {
  id: number;
  customerId: number;
  categoryId: number;
  subject: TranslatableText;
  /** Oldest first. */
  messages: Message[];
}

export const lastMessageOf = ({ messages }: TicketRecord) => messages[messages.length - 1];

/** Ticket: a conversation with customer service, as shown in the list. */
export interface Ticket {
  id: number | string;
  subject: string;
  /** Number of unread replies. */
  unReadReplayCount: number;
  updateDate: string;
  /** HTML of the last message. Null if it only contains files. */
  remark: string | null;
}

/** Message of a ticket. */
export interface TicketReply {
  id: number | string;
  /** "Customer" or "TicketCenter" for messages of the customer, other values for replies of customer service. */
  replyType: string;
  /** Date, shown as it is. */
  replyDate: string;
  /** Plain text. Null if the message only contains files. */
  body: string | null;
  attachments: TicketAttachment[] | null;
  ticketId: number | string;
}

export interface TicketAttachment {
  id: number | string;
  /** Id of the message that contains it. */
  ticketReplayId: number | string;
  fileName: string;
  /** URL, if it is a picture. */
  ossName: string;
  /** Language of the web site from which it can be downloaded: "En", "De", … */
  lang: string;
  /** Whether the customer has already downloaded it. */
  isDowload: boolean;
}

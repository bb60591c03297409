/** A conversation with customer service, as the list shows it. */
export interface Ticket {
  id: number | string;
  subject: string;
  /** Answers that the customer has not seen. */
  unReadReplayCount: number;
  updateDate: string;
  /** Markup of the last message; none when it holds files only. */
  remark: string | null;
}

/** One message of a conversation. */
export interface TicketReply {
  id: number | string;
  /** "Customer" or "TicketCenter" for the customer's own, anything else for the shop's. */
  replyType: string;
  /** As it is shown. */
  replyDate: string;
  /** Plain text; none for a message of files only. */
  body: string | null;
  attachments: TicketAttachment[] | null;
  ticketId: number | string;
}

export interface TicketAttachment {
  id: number | string;
  /** The message that holds it. */
  ticketReplayId: number | string;
  fileName: string;
  /** Address of a picture. */
  ossName: string;
  /** The language site that hands it out: "En", "De", … */
  lang: string;
  /** The customer has it already. */
  isDowload: boolean;
}

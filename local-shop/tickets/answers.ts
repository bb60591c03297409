import { escapeHtml } from '../../src/app/core/html';
import type { Ticket, TicketAttachment, TicketReply } from '../../src/app/core/records/ticket';
import { timeText } from '../dates';
import { say } from '../speech';
import { lastOf, type Message, type Text, type TicketRecord } from './ticket';

const spoken = ({ text, args = [] }: Text, lang: string) => say(text, lang, ...args);

const textOf = ({ lines }: Message, lang: string) =>
  lines.length ? lines.map((line) => spoken(line, lang)).join('\n') : null;

/** A ticket as the list shows it. */
export function summaryOf(ticket: TicketRecord, lang: string): Ticket {
  const last = lastOf(ticket);
  const text = textOf(last, lang);
  return {
    id: ticket.id,
    subject: spoken(ticket.subject, lang),
    unReadReplayCount: ticket.messages.filter(({ isUnread }) => isUnread).length,
    updateDate: timeText(last.at),
    remark: text && escapeHtml(text).replaceAll('\n', '<br>'),
  };
}

/** One message of the conversation. */
export function replyOf(message: Message, ticket: TicketRecord, lang: string): TicketReply {
  const attachments = message.files.map(({ id, name, ending, isDownloaded = false }): TicketAttachment => ({
    id,
    ticketReplayId: message.id,
    fileName: spoken(name, lang) + ending,
    ossName: `{shop}/customer/downTicket.do?id=${id}&customerId=${ticket.customerId}`,
    lang: 'En',
    isDowload: isDownloaded,
  }));
  return {
    id: message.id,
    replyType: message.isCustomers ? 'Customer' : 'Service',
    replyDate: timeText(message.at).slice(0, -3),
    body: textOf(message, lang),
    attachments: attachments.length ? attachments : null,
    ticketId: ticket.id,
  };
}

import { escapeHtml } from '../../src/app/core/html';
import type { Ticket, TicketAttachment, TicketReply } from '../../src/app/core/records/ticket';
import { formatTime } from '../dates';
import { translate } from '../translations';
import { lastMessageOf, type Message, type TicketRecord, type TranslatableText } from './ticket';

const translateText = ({ text, args = [] }: TranslatableText, lang: string) => translate(text, lang, ...args);

const textOf = ({ lines }: Message, lang: string) =>
  lines.length ? lines.map((line) => translateText(line, lang)).join('\n') : null;

export function ticketSummaryRecord(ticket: TicketRecord, lang: string): Ticket {
  const last = lastMessageOf(ticket);
  const text = textOf(last, lang);
  return {
    id: ticket.id,
    subject: translateText(ticket.subject, lang),
    unReadReplayCount: ticket.messages.filter(({ isUnread }) => isUnread).length,
    updateDate: formatTime(last.at),
    remark: text && escapeHtml(text).replaceAll('\n', '<br>'),
  };
}

export function messageRecord(message: Message, ticket: TicketRecord, lang: string): TicketReply {
  const attachments = message.files.map(({ id, name, extension, isDownloaded = false }): TicketAttachment => ({
    id,
    ticketReplayId: message.id,
    fileName: translateText(name, lang) + extension,
    ossName: `{shop}/customer/downTicket.do?id=${id}&customerId=${ticket.customerId}`,
    lang: 'En',
    isDowload: isDownloaded,
  }));
  return {
    id: message.id,
    replyType: message.isCustomers ? 'Customer' : 'Service',
    replyDate: formatTime(message.at).slice(0, -3),
    body: textOf(message, lang),
    attachments: attachments.length ? attachments : null,
    ticketId: ticket.id,
  };
}

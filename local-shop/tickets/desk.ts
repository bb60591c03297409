import type { Account } from '../accounts';
import { type PastTicket, pastTickets, readPicture } from './past';
import { pdf } from './pdf';
import { lastMessageOf, type Message, type TicketFile, type TicketRecord, type TranslatableText } from './ticket';

const DAY_MS = 86_400_000;
/** Customer messages are answered after this delay. */
const REPLY_DELAY_MS = 20_000;

const REPLY = 'Thank you for your message. We have looked into it, and all is well on its way.';
const REPLY_TO_PICTURE = 'Thank you for the picture. We put new ones into your next parcel, free of charge.';

export type NewAttachment = Pick<TicketFile, 'name' | 'extension' | 'bytes'>;

export class ServiceDesk {
  /** Messages from the contact form, which also works without signing in. */
  readonly contactMessages: { email: string; content: string; photos: Buffer[] }[] = [];
  /** Email addresses that have unsubscribed from the newsletter. */
  readonly unsubscribed = new Set<string>();

  private readonly tickets: TicketRecord[] = [];
  private lastId = 800_000;

  /** @param ordersOf returns the numbers of a customer's orders, newest first */
  constructor(
    private readonly accounts: Account[],
    ordersOf: (customer: Account) => string[],
  ) {
    // customers with a member level have old tickets
    for (const customer of accounts.filter(({ rating }) => rating?.id)) {
      for (const past of pastTickets(customer.firstName, ordersOf(customer))) this.addPastTicket(customer, past);
    }
  }

  /** Returns a customer's tickets, last changed first. Answers messages that have waited long enough. */
  of(customerId: number | undefined): TicketRecord[] {
    const own = this.tickets.filter((ticket) => ticket.customerId === customerId);
    for (const ticket of own) {
      const last = lastMessageOf(ticket);
      if (last.isCustomers && Date.now() - Number(last.at) > REPLY_DELAY_MS && !isFromEarlierRun(last))
        this.reply(ticket);
    }
    return own.sort((one, other) => Number(lastMessageOf(other).at) - Number(lastMessageOf(one).at));
  }

  /** Returns the ticket if it belongs to this customer. */
  find(id: number | string | undefined, customerId: number | undefined): TicketRecord | undefined {
    return this.of(customerId).find((ticket) => ticket.id === Number(id));
  }

  fileOf(id: number | string | undefined, customerId: number | undefined): TicketFile | undefined {
    const files = this.of(customerId).flatMap(({ messages }) => messages.flatMap((message) => message.files));
    return files.find((file) => file.id === Number(id));
  }

  countUnread(customerId: number | undefined): number {
    return this.of(customerId).flatMap(({ messages }) => messages.filter(({ isUnread }) => isUnread)).length;
  }

  openTicket(customerId: number, categoryId: number, subject: TranslatableText): TicketRecord {
    const ticket = { id: ++this.lastId, customerId, categoryId, subject, messages: [] };
    this.tickets.push(ticket);
    return ticket;
  }

  addCustomerMessage(ticket: TicketRecord, text: string | null, files: NewAttachment[] = []): Message {
    return this.addMessage(ticket, { isCustomers: true, lines: text ? [{ text }] : [], files: this.withIds(files) });
  }

  /** Answers a ticket. Otherwise called after a delay; tests can call it directly. */
  reply(ticket: TicketRecord): Message {
    const { firstName = '' } = this.accounts.find(({ id }) => id === ticket.customerId) ?? {};
    const lines: TranslatableText[] = [{ text: 'Hello {0},', args: [firstName] }];
    if (!lastMessageOf(ticket).files.length)
      return this.addMessage(ticket, { lines: [...lines, { text: REPLY }], isUnread: true });
    const files = this.withIds([pdfAttachment({ text: 'Replacement note {0}', args: [String(ticket.id)] })]);
    return this.addMessage(ticket, { lines: [...lines, { text: REPLY_TO_PICTURE }], files, isUnread: true });
  }

  private addMessage(ticket: TicketRecord, message: Partial<Message>): Message {
    const added = { id: ++this.lastId, isCustomers: false, at: new Date(), lines: [], files: [], ...message };
    ticket.messages.push(added);
    return added;
  }

  private withIds(files: NewAttachment[]): TicketFile[] {
    return files.map((file) => ({ ...file, id: ++this.lastId }));
  }

  private addPastTicket(customer: Account, { ageInDays, categoryId, subject, messages, isUnread }: PastTicket): void {
    const ticket = this.openTicket(customer.id, categoryId, subject);
    messages.forEach(({ from, lines, picture, note }, i) => {
      const isCustomers = from === 'customer';
      const at = new Date(Date.now() - (ageInDays + (messages.length - 1 - i) * 0.6) * DAY_MS);
      const files = [
        ...(picture ? [{ name: { text: picture }, extension: '.jpg', bytes: readPicture(picture) }] : []),
        ...(note ? [pdfAttachment(note)] : []),
      ];
      this.addMessage(ticket, {
        isCustomers,
        at,
        lines,
        files: this.withIds(files),
        isUnread: isUnread && !isCustomers,
      });
    });
  }
}

const pdfAttachment = (name: TranslatableText): NewAttachment => ({
  name,
  extension: '.pdf',
  bytes: pdf(name.text.replace('{0}', name.args?.[0] ?? '')),
});

/** Whether the message is from before the shop started. Old messages are not answered. */
const isFromEarlierRun = ({ at }: Message) => Date.now() - Number(at) > DAY_MS / 4;

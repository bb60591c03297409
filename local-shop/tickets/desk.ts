import type { Account } from '../state';
import { type PastTicket, pastTickets, readPicture } from './past';
import { pdf } from './pdf';
import { lastMessageOf, type Message, type TicketFile, type TicketRecord, type TranslatableText } from './ticket';

const DAY_MS = 86_400_000;
/** Somebody answers after so many milliseconds. */
const REPLY_DELAY_MS = 20_000;

const REPLY = 'Thank you for your message. We have looked into it, and all is well on its way.';
const REPLY_TO_PICTURE = 'Thank you for the picture. We put new ones into your next parcel, free of charge.';

/** A file that the customer sends along. */
export type NewAttachment = Pick<TicketFile, 'name' | 'extension' | 'bytes'>;

/** Where the shop's service works. It forgets nothing until the shop stops. */
export class ServiceDesk {
  /** What came in by the contact form, which anybody may use. */
  readonly contactMessages: { email: string; content: string; photos: Buffer[] }[] = [];
  /** Addresses that want no newsletter any more. */
  readonly unsubscribed = new Set<string>();

  private readonly tickets: TicketRecord[] = [];
  private lastId = 800_000;

  /** @param ordersOf numbers of a customer's orders, the latest first */
  constructor(
    private readonly accounts: Account[],
    ordersOf: (customer: Account) => string[],
  ) {
    // who buys a lot has written before
    for (const customer of accounts.filter(({ rating }) => rating?.id)) {
      for (const past of pastTickets(customer.firstName, ordersOf(customer))) this.addPastTicket(customer, past);
    }
  }

  /** The latest first. */
  of(customerId: number | undefined): TicketRecord[] {
    const own = this.tickets.filter((ticket) => ticket.customerId === customerId);
    for (const ticket of own) {
      const last = lastMessageOf(ticket);
      if (last.isCustomers && Date.now() - Number(last.at) > REPLY_DELAY_MS && !isFromEarlierRun(last))
        this.reply(ticket);
    }
    return own.sort((one, other) => Number(lastMessageOf(other).at) - Number(lastMessageOf(one).at));
  }

  /** Customers only find their own. */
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

  /** What somebody of the service says by and by. Tests don't wait for it. */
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

/** Nobody answers a message from before the shop opened any more. */
const isFromEarlierRun = ({ at }: Message) => Date.now() - Number(at) > DAY_MS / 4;

import type { Account } from '../state';
import { type PastTicket, pastTickets, pictureOf } from './past';
import { pdf } from './pdf';
import { lastOf, type Message, type Text, type TicketFile, type TicketRecord } from './ticket';

const DAY = 86_400_000;
/** Somebody answers after so many milliseconds. */
const PATIENCE = 20_000;

const THANKS = 'Thank you for your message. We have looked into it, and all is well on its way.';
const THANKS_FOR_PICTURE = 'Thank you for the picture. We put new ones into your next parcel, free of charge.';

/** A file that the customer sends along. */
export type Enclosed = Pick<TicketFile, 'name' | 'ending' | 'bytes'>;

/** Where the shop's service works. It forgets nothing until the shop stops. */
export class ServiceDesk {
  /** What came in by the contact form, which anybody may use. */
  readonly letters: { email: string; content: string; photos: Buffer[] }[] = [];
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
      for (const past of pastTickets(customer.firstName, ordersOf(customer))) this.enter(customer, past);
    }
  }

  /** The latest first. */
  of(customerId: number | undefined): TicketRecord[] {
    const own = this.tickets.filter((ticket) => ticket.customerId === customerId);
    for (const ticket of own) {
      const last = lastOf(ticket);
      if (last.isCustomers && Date.now() - Number(last.at) > PATIENCE && !isOld(last)) this.answer(ticket);
    }
    return own.sort((one, other) => Number(lastOf(other).at) - Number(lastOf(one).at));
  }

  /** Customers only find their own. */
  find(id: number | string | undefined, customerId: number | undefined): TicketRecord | undefined {
    return this.of(customerId).find((ticket) => ticket.id === Number(id));
  }

  fileOf(id: number | string | undefined, customerId: number | undefined): TicketFile | undefined {
    const files = this.of(customerId).flatMap(({ messages }) => messages.flatMap((message) => message.files));
    return files.find((file) => file.id === Number(id));
  }

  unread(customerId: number | undefined): number {
    return this.of(customerId).flatMap(({ messages }) => messages.filter(({ isUnread }) => isUnread)).length;
  }

  open(customerId: number, categoryId: number, subject: Text): TicketRecord {
    const ticket = { id: ++this.lastId, customerId, categoryId, subject, messages: [] };
    this.tickets.push(ticket);
    return ticket;
  }

  write(ticket: TicketRecord, text: string | null, files: Enclosed[] = []): Message {
    return this.add(ticket, { isCustomers: true, lines: text ? [{ text }] : [], files: this.enclose(files) });
  }

  /** What somebody of the service says by and by. Tests don't wait for it. */
  answer(ticket: TicketRecord): Message {
    const { firstName = '' } = this.accounts.find(({ id }) => id === ticket.customerId) ?? {};
    const lines: Text[] = [{ text: 'Hello {0},', args: [firstName] }];
    if (!lastOf(ticket).files.length) return this.add(ticket, { lines: [...lines, { text: THANKS }], isUnread: true });
    const files = this.enclose([noteOf({ text: 'Replacement note {0}', args: [String(ticket.id)] })]);
    return this.add(ticket, { lines: [...lines, { text: THANKS_FOR_PICTURE }], files, isUnread: true });
  }

  private add(ticket: TicketRecord, message: Partial<Message>): Message {
    const added = { id: ++this.lastId, isCustomers: false, at: new Date(), lines: [], files: [], ...message };
    ticket.messages.push(added);
    return added;
  }

  private enclose(files: Enclosed[]): TicketFile[] {
    return files.map((file) => ({ ...file, id: ++this.lastId }));
  }

  private enter(customer: Account, { age, categoryId, subject, messages, isUnread }: PastTicket): void {
    const ticket = this.open(customer.id, categoryId, subject);
    messages.forEach(({ from, lines, picture, note }, i) => {
      const isCustomers = from === 'customer';
      const at = new Date(Date.now() - (age + (messages.length - 1 - i) * 0.6) * DAY);
      const files = [
        ...(picture ? [{ name: { text: picture }, ending: '.jpg', bytes: pictureOf(picture) }] : []),
        ...(note ? [noteOf(note)] : []),
      ];
      this.add(ticket, { isCustomers, at, lines, files: this.enclose(files), isUnread: isUnread && !isCustomers });
    });
  }
}

const noteOf = (name: Text): Enclosed => ({
  name,
  ending: '.pdf',
  bytes: pdf(name.text.replace('{0}', name.args?.[0] ?? '')),
});

/** Nobody answers a message from before the shop opened any more. */
const isOld = ({ at }: Message) => Date.now() - Number(at) > DAY / 4;

import { readFileSync } from 'node:fs';
import type { TranslatableText } from './ticket';

/** What was written before the shop opened today. */
interface PastMessage {
  from: 'customer' | 'shop';
  lines: TranslatableText[];
  picture?: string;
  note?: TranslatableText;
}

export interface PastTicket {
  /** Days since the last message. */
  age: number;
  categoryId: number;
  subject: TranslatableText;
  messages: PastMessage[];
  isUnread?: boolean;
}

const ORDER = 3;
const PAYMENT = 17;
const PRODUCTS = 14;
const SHIPPING = 15;
const FEEDBACK = 22;

export const pictureOf = (name: string) => readFileSync(new URL(`../data/pictures/${name}.webp`, import.meta.url));

const asked = (text: string, picture?: string): PastMessage => ({ from: 'customer', lines: [{ text }], picture });
const answered = (name: string, ...lines: TranslatableText[]): PastMessage => ({
  from: 'shop',
  lines: [{ text: 'Hello {0},', args: [name] }, ...lines],
});

/** What a customer with these orders has asked, the latest first. */
export const pastTickets = (name: string, [latest, ...orders]: string[]): PastTicket[] => [
  {
    age: 0.4,
    categoryId: ORDER,
    subject: { text: 'Broken strand in order {0}', args: [latest] },
    isUnread: true,
    messages: [
      asked(
        'Two strands of the emerald beads came with a broken thread. Could you send them again?',
        'glass-round-emerald-2',
      ),
      {
        ...answered(
          name,
          { text: 'Thank you for the picture. We put new ones into your next parcel, free of charge.' },
          { text: 'You can follow it here: https://track.zorvani.test/{0}', args: [latest] },
        ),
        note: { text: 'Replacement note {0}', args: [latest] },
      },
    ],
  },
  {
    age: 1.3,
    categoryId: PRODUCTS,
    subject: { text: 'When will the amazonite beads be back in stock?' },
    isUnread: true,
    messages: [
      asked('I need six strands for a class in April.'),
      {
        ...answered(name, {
          text: 'Good news: the next lot arrives on Friday. We set six strands aside for you.',
        }),
        note: { text: 'Size guide' },
      },
    ],
  },
  {
    age: 12,
    categoryId: PAYMENT,
    subject: { text: 'Invoice with VAT number' },
    messages: [
      asked('Could you put my VAT number on the invoice, please?'),
      answered(name, { text: 'Of course. We have sent it to you by email.' }),
    ],
  },
  {
    age: 23,
    categoryId: FEEDBACK,
    subject: { text: 'Photo of my finished necklace' },
    messages: [
      asked('I made this with your malachite.'),
      { from: 'customer', lines: [], picture: 'made-malachite-necklace' },
    ],
  },
  {
    age: 36,
    categoryId: ORDER,
    subject: { text: 'Change of delivery address' },
    messages: [
      asked('I have moved. Please send my order to the new address in my address book.'),
      answered(name, { text: 'The address is changed. Your parcel leaves us tomorrow.' }),
    ],
  },
  ...orders.map((order, i) => ({
    age: 40 + 11 * i,
    categoryId: SHIPPING,
    subject: { text: 'Where is order {0}?', args: [order] },
    messages: [
      asked('The tracking has not moved for three days.'),
      answered(name, { text: 'It has passed customs and reaches you within the week.' }),
    ],
  })),
  ...orders.slice(-5).map((order, i) => ({
    age: 300 + 30 * i,
    categoryId: ORDER,
    subject: { text: 'Broken strand in order {0}', args: [order] },
    messages: [
      asked('Two strands of the emerald beads came with a broken thread. Could you send them again?'),
      answered(name, { text: 'Thank you for your message. We have looked into it, and all is well on its way.' }),
    ],
  })),
];

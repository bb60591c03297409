import { readFileSync } from 'node:fs';
import type { TranslatableText } from './ticket';

/** A message that exists at the start of the shop. */
interface PastMessage {
  from: 'customer' | 'shop';
  lines: TranslatableText[];
  picture?: string;
  note?: TranslatableText;
}

export interface PastTicket {
  ageInDays: number;
  categoryId: number;
  subject: TranslatableText;
  messages: PastMessage[];
  isUnread?: boolean;
}

const ORDER_CATEGORY = 3;
const PAYMENT_CATEGORY = 17;
const PRODUCTS_CATEGORY = 14;
const SHIPPING_CATEGORY = 15;
const FEEDBACK_CATEGORY = 22;

export const readPicture = (name: string) => readFileSync(new URL(`../data/pictures/${name}.webp`, import.meta.url));

const fromCustomer = (text: string, picture?: string): PastMessage => ({
  from: 'customer',
  lines: [{ text }],
  picture,
});
const fromShop = (name: string, ...lines: TranslatableText[]): PastMessage => ({
  from: 'shop',
  lines: [{ text: 'Hello {0},', args: [name] }, ...lines],
});

/** Returns the old tickets of a customer with these orders, newest first. */
export const pastTickets = (name: string, [latest, ...orders]: string[]): PastTicket[] => [
  {
    ageInDays: 0.4,
    categoryId: ORDER_CATEGORY,
    subject: { text: 'Broken strand in order {0}', args: [latest] },
    isUnread: true,
    messages: [
      fromCustomer(
        'Two strands of the emerald beads came with a broken thread. Could you send them again?',
        'glass-round-emerald-2',
      ),
      {
        ...fromShop(
          name,
          { text: 'Thank you for the picture. We put new ones into your next parcel, free of charge.' },
          { text: 'You can follow it here: https://track.zorvani.test/{0}', args: [latest] },
        ),
        note: { text: 'Replacement note {0}', args: [latest] },
      },
    ],
  },
  {
    ageInDays: 1.3,
    categoryId: PRODUCTS_CATEGORY,
    subject: { text: 'When will the amazonite beads be back in stock?' },
    isUnread: true,
    messages: [
      fromCustomer('I need six strands for a class in April.'),
      {
        ...fromShop(name, {
          text: 'Good news: the next lot arrives on Friday. We set six strands aside for you.',
        }),
        note: { text: 'Size guide' },
      },
    ],
  },
  {
    ageInDays: 12,
    categoryId: PAYMENT_CATEGORY,
    subject: { text: 'Invoice with VAT number' },
    messages: [
      fromCustomer('Could you put my VAT number on the invoice, please?'),
      fromShop(name, { text: 'Of course. We have sent it to you by email.' }),
    ],
  },
  {
    ageInDays: 23,
    categoryId: FEEDBACK_CATEGORY,
    subject: { text: 'Photo of my finished necklace' },
    messages: [
      fromCustomer('I made this with your malachite.'),
      { from: 'customer', lines: [], picture: 'made-malachite-necklace' },
    ],
  },
  {
    ageInDays: 36,
    categoryId: ORDER_CATEGORY,
    subject: { text: 'Change of delivery address' },
    messages: [
      fromCustomer('I have moved. Please send my order to the new address in my address book.'),
      fromShop(name, { text: 'The address is changed. Your parcel leaves us tomorrow.' }),
    ],
  },
  ...orders.map((order, i) => ({
    ageInDays: 40 + 11 * i,
    categoryId: SHIPPING_CATEGORY,
    subject: { text: 'Where is order {0}?', args: [order] },
    messages: [
      fromCustomer('The tracking has not moved for three days.'),
      fromShop(name, { text: 'It has passed customs and reaches you within the week.' }),
    ],
  })),
  ...orders.slice(-5).map((order, i) => ({
    ageInDays: 300 + 30 * i,
    categoryId: ORDER_CATEGORY,
    subject: { text: 'Broken strand in order {0}', args: [order] },
    messages: [
      fromCustomer('Two strands of the emerald beads came with a broken thread. Could you send them again?'),
      fromShop(name, { text: 'Thank you for your message. We have looked into it, and all is well on its way.' }),
    ],
  })),
];

import { Component, Input } from '@angular/core';
import { CustomerVipInfo } from '../../../core/records/vip';
import { settings } from '../../../core/settings';
import { AppSharedModule } from '../../../shared/app-shared';

export const EARLY_ACTIVATION_NOTE =
  'If you have already met the annual requirement, you may ask our customer service to activate your VIP level early. Nobody can belong to both programs: with early activation the previous one ends for you.';

interface Section {
  title: string;
  lines: string[];
}

const DISCOUNT_EXAMPLES = [
  '1) 10% off the entire order: with VIP-1 you get 20% off.',
  '2) 30% off on orders over US $50: with VIP-1 you get 40% off.',
  '3) 35% off orders of 50 packages or more: with VIP-1 you get 45% off.',
  '4) No promotion at all: with VIP-1 you get 10% off.',
  '5) Free shipping without extra charges: there is nothing left to take off.',
  '6) Free shipping with an overweight fee of US $10: with VIP-1 you pay US $10 × 0.9 = US $9.',
  '7) Free shipping with a handling fee of US $4 per kg: with VIP-1 you pay US $4 × 0.9 = US $3.60 per kg.',
];

/** Rules from the second section on. The first section is in the template, since it depends on the customer. */
const SECTIONS: Section[] = [
  {
    title: '2. Extra shipping discounts',
    lines: [
      'VIP-1 takes an extra 10% off your shipping costs, VIP-2 an extra 20%.',
      '* How the VIP discount adds to regular shipping promotions:',
      ...DISCOUNT_EXAMPLES,
    ],
  },
  {
    title: '3. Annual review',
    lines: [
      'We review all levels at the end of each fiscal year, which runs from April 1 to March 31. Refunds count at once: when they take your purchases below a threshold, your level goes down in real time.',
      '* First review: April 1, 2026',
      'Your purchases from April 1, 2025, to March 31, 2026, decide your level.',
      '* Second review: April 1, 2027',
      'Your purchases from April 1, 2026, to March 31, 2027, decide your level.',
    ],
  },
  {
    title: '4. Early upgrade',
    lines: [
      'You become VIP-2 as soon as your purchases of the year reach US $10,000. There is no need to wait for the review.',
      'Example: you are VIP-1, and on August 15 your purchases reach US $10,000. From August 16 on you are VIP-2.',
    ],
  },
  { title: '5. Changes', lines: ['Zorvani may adjust these rules.'] },
];

/** Rules of the VIP programme. Some differ for customers of the previous programme. */
@Component({
  selector: 'app-vip-rules',
  imports: [AppSharedModule],
  templateUrl: './vip-rules.component.html',
  styles: `
    :host {
      display: block;
      font: var(--zv-small);
      color: var(--zv-ink-2);
    }
    h2 {
      font: var(--zv-title);
      color: var(--zv-ink);
    }
    h3 {
      margin: var(--zv-3) 0 2px;
      font: var(--zv-text);
      font-weight: 600;
      color: var(--zv-ink);
    }
    p + p {
      margin-top: var(--zv-1);
    }
    .star {
      padding-top: var(--zv-1);
      font-weight: 600;
    }
    .early {
      color: var(--zv-danger);
    }
  `,
  host: { class: 'zv-part' },
})
export class VipRulesComponent {
  @Input() info?: CustomerVipInfo;

  readonly earlyActivationNote = EARLY_ACTIVATION_NOTE;
  readonly sections = SECTIONS;
  readonly email = settings.contact.email;
}

import { Component, Input } from '@angular/core';
import { CustomerAddress } from '../../../core/records/address';

@Component({
  selector: 'app-order-address',
  template: `
    @if (address.cPFCode) {
      <span>{{ address.cPFCode }}</span>
    }
    <b>{{ address.firstName }} {{ address.lastName }}</b>
    @for (line of lines; track $index) {
      <span>{{ line }}</span>
    }
  `,
  host: { class: 'zv-address lines' },
  styles: `
    :host {
      display: block;
      user-select: text;
    }
  `,
})
export class OrderAddressComponent {
  @Input({ required: true }) address!: CustomerAddress;

  get lines(): string[] {
    const { street1, street2, city, state, zip, countryName, phone } = this.address;
    const join = (...parts: (string | undefined)[]) => parts.filter((part) => part?.trim()).join(', ');
    return [join(street1, street2), join(city, state, zip), join(countryName), join(phone)].filter((line) => line);
  }
}

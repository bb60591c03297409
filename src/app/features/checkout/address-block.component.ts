import { Component, EventEmitter, Input, Output } from '@angular/core';
import { CustomerAddress } from '../../core/records/address';
import { AppSharedModule } from '../../shared/app-shared';

@Component({
  selector: 'app-address-block',
  imports: [AppSharedModule],
  host: { class: 'zv-address' },
  template: `
    <h3>{{ label | zvtranslate }}</h3>
    <button type="button" class="zv-link" [disabled]="disabled" (click)="choose.emit()">
      {{ 'CHANGE' | zvtranslate }}
    </button>
    <p>
      @if (address.companyName) {
        <span>{{ address.companyName }}</span>
      }
      <b>{{ address.firstName }} {{ address.lastName }}</b>
      <span>{{ address.street1 }}{{ address.street2 ? ', ' + address.street2 : '' }}</span>
      <span>{{ place }}</span>
      <span>{{ address.countryName }}</span>
      <span class="tel">{{ address.phone | replacePlus }}</span>
    </p>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class AddressBlockComponent {
  @Input({ required: true }) address!: CustomerAddress;
  @Input({ required: true }) label!: string;
  @Input() disabled = false;
  @Output() readonly choose = new EventEmitter<void>();

  get place(): string {
    const { city, state, zip } = this.address;
    return [city, state, zip].filter((part) => part).join(', ');
  }
}

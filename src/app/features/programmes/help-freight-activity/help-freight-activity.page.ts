import { Component, inject, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { catchError, map, of } from 'rxjs';
import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { HttpError } from '../../../core/http/http-error';
import { FreightActivity } from '../../../core/records/shipping';
import { ResponseState } from '../../../core/response-state';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { ShoppingCartRest } from '../../../core/rest/shopping-cart-rest';
import { settings } from '../../../core/settings';
import { BasePage } from '../../../shared/base/base-page';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { LatestRequest } from '../../../shared/request-guards';
import { openCountryPicker } from '../../address/pickers/zv-country.page';
import { FreightCardComponent } from './freight-card.component';

const RULES = [
  'How long an offer lasts and how large the discount is depend on your actual order and its payment.',
  'Discounts differ because countries and shipping companies have different prices.',
  'When several promotions apply at once, the system picks the one that is best for you.',
  'We do not make up for a discount that you lose by your own doing.',
  'We may exclude participants who abuse the offers, and hold them responsible.',
  'In case of force majeure we let you know, and restore the service as soon as we can.',
  'Some products do not qualify for shipping promotions. They are marked "No Shipping Discount".',
  'For remote areas there may be a surcharge, which the checkout page shows.',
  'If one of our announcements says otherwise, the announcement applies. Zorvani has the final interpretation.',
];

/** The shipping discounts to one country, and the rules that all of them share. */
@Component({
  selector: 'app-help-freight-activity',
  imports: [...PAGE_IMPORTS, FreightCardComponent],
  templateUrl: './help-freight-activity.page.html',
  styleUrl: './help-freight-activity.page.css',
})
export class HelpFreightActivityPage extends BasePage implements OnInit {
  readonly rules = RULES;
  readonly email = settings.contact.email;
  countryId?: number;
  countryName?: string;
  readonly offers = new RecordLoader<FreightActivity[]>(() =>
    this.shoppingCartRest
      .customerCountryFreightRebate(this.countryId!)
      .pipe(map((answer) => answer && (answer.state === ResponseState.Success ? (answer.data ?? []) : []))),
  );

  private readonly customerRest = inject(CustomerRest);
  private readonly shoppingCartRest = inject(ShoppingCartRest);
  /** Until the customer has chosen a country. */
  readonly address = new LatestRequest();
  private isChosen = false;

  constructor() {
    super();
    this.onSessionChange(() => (this.isChosen ? this.offers.load('session-changed') : this.loadCountryAndOffers()));
  }

  ngOnInit(): void {
    this.loadCountryAndOffers();
  }

  async toCountry(): Promise<void> {
    const country = await openCountryPicker(this.modalCtrl, this.countryId);
    if (!country) return;
    this.isChosen = true;
    // an address that comes now comes too late
    this.address.cancel();
    this.show(country.id, country.name);
  }

  /** The country of the customer's shipping address; without one, or when it doesn't come, the United States. */
  private loadCountryAndOffers(): void {
    const address = this.customerRest.getShippingAddress().pipe(
      catchError((failure: HttpError) => {
        failure.isHandled = true;
        return of(null);
      }),
    );
    this.address.switchTo(address).subscribe((found) => {
      if (found) this.show(found.countryId, found.countryName);
      else this.setDefaultCountry();
    });
  }

  private setDefaultCountry(): void {
    this.show(UNITED_STATES, 'United States'.zvtranslate());
  }

  private show(countryId: number | undefined, countryName: string | undefined): void {
    Object.assign(this, { countryId, countryName });
    if (countryId) this.offers.load('replace');
    else this.offers.clear();
  }
}

export const HelpFreightActivityPageModule: Routes = [{ path: '', component: HelpFreightActivityPage }];

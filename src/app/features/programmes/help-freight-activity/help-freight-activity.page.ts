/*
 * Shows the shipping discounts for one country, next to a fixed list of rules. The country comes
 * from the customer's shipping address, or from the picker, and both ways end in `showCountry`,
 * which stores it and then starts the `offers` loader. The loader takes no argument and reads
 * `countryId` from the page, so the country has to be stored first. Once the customer has picked a
 * country, a session change reloads its offers and no longer looks at the address.
 */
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

/** Shipping discounts for a country, and the general rules. */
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
  /**
   * The callback runs on loading, not on construction, so it may use `shoppingCartRest`, which is
   * initialised further down. A missing response is passed on as it is, while an unsuccessful one,
   * or one without data, becomes an empty list.
   */
  readonly offers = new RecordLoader<FreightActivity[]>(() =>
    this.shoppingCartRest
      .customerCountryFreightRebate(this.countryId!)
      .pipe(map((response) => response && (response.state === ResponseState.Success ? (response.data ?? []) : []))),
  );

  private readonly customerRest = inject(CustomerRest);
  private readonly shoppingCartRest = inject(ShoppingCartRest);
  readonly countryRequest = new LatestRequest();
  /**
   * Set by the first pick and not reset while the page exists, so that a session change doesn't
   * replace the customer's choice with the country of the address.
   */
  private isCountryChosen = false;

  constructor() {
    super();
    this.onSessionChange(() =>
      this.isCountryChosen ? this.offers.load('session-changed') : this.loadCountryAndOffers(),
    );
  }

  ngOnInit(): void {
    this.loadCountryAndOffers();
  }

  /** Lets the customer choose a country, and shows its offers. */
  async toCountry(): Promise<void> {
    const country = await openCountryPicker(this.modalCtrl, this.countryId);
    // Without a choice, the page keeps its country and offers, and an address request still under
    // way may finish.
    if (!country) return;
    this.isCountryChosen = true;
    // Otherwise a late answer with the address could overwrite the country just picked.
    this.countryRequest.cancel();
    this.showCountry(country.id, country.name);
  }

  /** Shows the offers for the country of the customer's address, or for the United States if it is unknown. */
  private loadCountryAndOffers(): void {
    const addressRequest = this.customerRest.getShippingAddress().pipe(
      catchError((error: HttpError) => {
        // The failure ends here: it becomes null, which the subscriber treats like a missing
        // address.
        error.isHandled = true;
        return of(null);
      }),
    );
    this.countryRequest.switchTo(addressRequest).subscribe((address) => {
      if (address) this.showCountry(address.countryId, address.countryName);
      else this.setDefaultCountry();
    });
  }

  private setDefaultCountry(): void {
    this.showCountry(UNITED_STATES, 'United States'.zvtranslate());
  }

  /** Shows the country and loads its offers. Without an id, there are no offers. */
  private showCountry(countryId: number | undefined, countryName: string | undefined): void {
    // Must come before loading, because the request reads `this.countryId`.
    Object.assign(this, { countryId, countryName });
    if (countryId) this.offers.load('first-load');
    else this.offers.clear();
  }
}

/** Routes of the page. */
export const HelpFreightActivityPageModule: Routes = [{ path: '', component: HelpFreightActivityPage }];

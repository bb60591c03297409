import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { takeUntil } from 'rxjs';
import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { HttpError } from '../../../core/http/http-error';
import { DeliveryFeeMethod } from '../../../core/records/shipping';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { DeliveryFeeRest } from '../../../core/rest/delivery-fee-rest';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { openCountryPicker } from '../../address/pickers/zv-country.page';
import { FreeDutyComponent } from '../shipping-method-list/free-duty.component';
import { MAX_WEIGHT_LENGTH, normalizeWeight, stepWeight } from './weight';

const WEIGHT_MISSING_TEXT = 'Please enter the weight in kilograms, such as 1.5';

/** Calculates shipping costs for a country and a weight, without an order. */
@Component({
  selector: 'app-delivery-fee',
  imports: [...PAGE_IMPORTS, FieldComponent, FreeDutyComponent],
  templateUrl: './delivery-fee.page.html',
  styleUrl: './delivery-fee.page.css',
})
export class DeliveryFeePage extends FormPage {
  countryId?: number;
  countryName = '';
  /** In kilograms, as typed. */
  weight = '';

  readonly maxWeightLength = MAX_WEIGHT_LENGTH;
  private readonly customerRest = inject(CustomerRest);
  private readonly deliveryFeeRest = inject(DeliveryFeeRest);

  readonly fees = new RecordLoader(() => this.deliveryFeeRest.calShippingMethod(this.countryId, this.weight));

  constructor() {
    super();
    this.customerRest
      .getShippingAddress()
      .pipe(takeUntil(this.destroy$))
      .subscribe({
        next: (address) => this.setDefaultCountry(address?.countryId, address?.countryName),
        error: (error: HttpError) => {
          error.isHandled = true;
          this.setDefaultCountry();
        },
      });
  }

  get shippingMethodByWeightList(): DeliveryFeeMethod[] {
    return this.fees.value?.shippingMethodByWeight ?? [];
  }

  get isShowNoData(): boolean {
    return !!this.fees.value && !this.fees.loading && !this.shippingMethodByWeightList.length;
  }

  /** Lets the customer choose a country, and then removes the old fees. `toCheck()` loads new fees. */
  async toCountry(): Promise<void> {
    const country = await openCountryPicker(this.modalCtrl, this.countryId);
    if (!country) return;
    this.countryId = country.id;
    this.countryName = country.name;
    this.fees.cancel();
    this.fees.value = undefined;
  }

  /** Cuts the typed weight to three decimals, and clears it if it is 0 or invalid. Only an invalid weight causes an error. */
  verifyWeight(): void {
    const normalized = normalizeWeight(this.weight);
    this.weight = normalized ?? '';
    if (normalized === undefined) this.showError('weight', WEIGHT_MISSING_TEXT);
  }

  /** Adds or subtracts a kilogram. */
  toUpdate(kilograms: 1 | -1): void {
    this.errors.clear();
    this.weight = stepWeight(this.weight, kilograms);
  }

  /** Loads the shipping costs, or shows an error if the weight is missing or 0. */
  toCheck(): void {
    const isValid = this.validate([['weight', !(Number(this.weight) > 0), WEIGHT_MISSING_TEXT]]);
    if (isValid) this.fees.load('invalidated');
  }

  /** Preselects the country, unless the customer has already chosen one. */
  private setDefaultCountry(countryId = UNITED_STATES, countryName = 'United States'): void {
    if (this.countryId) return;
    this.countryId = countryId;
    this.countryName = countryName;
  }
}

/** Routes of the page. */
export const DeliveryFeePageModule: Routes = [{ path: '', component: DeliveryFeePage }];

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

const NO_WEIGHT = 'Please enter the weight in kilograms, such as 1.5';

/** What shipping costs, before there is an order. */
@Component({
  selector: 'app-delivery-fee',
  imports: [...PAGE_IMPORTS, FieldComponent, FreeDutyComponent],
  templateUrl: './delivery-fee.page.html',
  styleUrl: './delivery-fee.page.css',
})
export class DeliveryFeePage extends FormPage {
  countryId?: number;
  countryName = '';
  /** In kilograms, as it was typed. */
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
        next: (address) => this.preset(address?.countryId, address?.countryName),
        error: (failure: HttpError) => {
          failure.isHandled = true;
          this.preset();
        },
      });
  }

  get shippingMethodByWeightList(): DeliveryFeeMethod[] {
    return this.fees.value?.shippingMethodByWeight ?? [];
  }

  get isShowNoData(): boolean {
    return !!this.fees.value && !this.fees.loading && !this.shippingMethodByWeightList.length;
  }

  async toCountry(): Promise<void> {
    const country = await openCountryPicker(this.modalCtrl, this.countryId);
    if (!country) return;
    this.countryId = country.id;
    this.countryName = country.name;
    this.fees.cancel();
    this.fees.value = undefined;
  }

  verifyWeight(): void {
    const kept = normalizeWeight(this.weight);
    this.weight = kept ?? '';
    if (kept === undefined) this.showError('weight', NO_WEIGHT);
  }

  toUpdate(kilograms: 1 | -1): void {
    this.errors.clear();
    this.weight = stepWeight(this.weight, kilograms);
  }

  toCheck(): void {
    const isRight = this.validate([['weight', !(Number(this.weight) > 0), NO_WEIGHT]]);
    if (isRight) this.fees.load('invalidated');
  }

  /** Unless the customer was faster. */
  private preset(countryId = UNITED_STATES, countryName = 'United States'): void {
    if (this.countryId) return;
    this.countryId = countryId;
    this.countryName = countryName;
  }
}

export const DeliveryFeePageModule: Routes = [{ path: '', component: DeliveryFeePage }];

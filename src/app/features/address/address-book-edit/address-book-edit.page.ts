import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, CanActivateFn, Router, Routes } from '@angular/router';
import { PageArguments } from '../../../core/page-arguments';
import { CustomerAddress } from '../../../core/records/address';
import { ResponseState } from '../../../core/response-state';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { BasePage } from '../../../shared/base/base-page';
import { CheckFieldComponent } from '../../../shared/form/check-field.component';
import { Mutation } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { BillingNoticeComponent } from '../address-book/billing-notice.component';
import { AddressDrafts } from '../address-drafts.service';
import { AddressFormComponent } from '../address-form/address-form.component';
import { AddressSaver } from '../address-saver.service';

/** Edits a saved address, and whether it is the default for shipping and billing. */
@Component({
  selector: 'app-address-book-edit',
  imports: [...PAGE_IMPORTS, AddressFormComponent, BillingNoticeComponent, CheckFieldComponent],
  templateUrl: './address-book-edit.page.html',
})
export class AddressBookEditPage extends BasePage {
  private readonly drafts = inject(AddressDrafts);
  readonly address = this.drafts.open(findPassedAddress(inject(ActivatedRoute).snapshot.queryParams)!);
  /** Checkbox: whether the address becomes the default for shipping. */
  cbShip = isShippingDefault(this.address);
  cbBill = isBillingDefault(this.address);
  readonly saving = new Mutation();

  @ViewChild(AddressFormComponent) private readonly form!: AddressFormComponent;
  private readonly customerRest = inject(CustomerRest);
  private readonly addressSaver = inject(AddressSaver);

  /** Checks and saves the address. Then returns to the address book, or tells the customer what is wrong. */
  saveAddress(): void {
    const isSamePage = createSamePageCheck();
    const request = this.form.save((address) => this.sendAddress(address));
    this.saving.run(request, {
      onSuccess: () => (isSamePage() ? this.leave() : this.drafts.remove(this.address)),
      onRefused: (response) => this.form.showRejection(response.state),
      // `AddressSaver` has already checked the outcome
      onUnknownOutcome: () => undefined,
    });
  }

  /** Returns to the address book, and removes the draft. */
  leave(): void {
    this.drafts.remove(this.address);
    void this.navCtrl.pop();
  }

  /** Saves the address, and whether it is the default for shipping and billing. Emits the response. */
  private sendAddress(address: CustomerAddress) {
    const { cbShip, cbBill } = this;
    const request = this.customerRest.saveCustomerAddress(address, cbShip, cbBill, 'edit');
    // after a lost response: success only if the defaults were saved, too
    return this.addressSaver.save(address, request, (saved) =>
      isShippingDefault(saved) === cbShip && isBillingDefault(saved) === cbBill
        ? { state: ResponseState.Success }
        : undefined,
    );
  }
}

const isShippingDefault = ({ addressType }: CustomerAddress) =>
  addressType === 'ShippingAddress' || addressType === 'ShippingBillingAddress';
const isBillingDefault = ({ addressType }: CustomerAddress) =>
  addressType === 'BillingAddress' || addressType === 'ShippingBillingAddress';

const findPassedAddress = ({ address }: { address?: string }) => inject(PageArguments).find<CustomerAddress>(address);

/** Redirects to the address book if the page was opened without an address. */
const hasAddress: CanActivateFn = ({ queryParams }) =>
  !!findPassedAddress(queryParams) || inject(Router).parseUrl('/address-book');

/** Routes of the page. */
export const AddressBookEditPageModule: Routes = [
  { path: '', component: AddressBookEditPage, canActivate: [hasAddress] },
];

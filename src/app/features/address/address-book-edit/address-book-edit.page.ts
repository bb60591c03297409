import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, CanActivateFn, Router, Routes } from '@angular/router';
import { HandOver } from '../../../core/hand-over';
import { CustomerAddress } from '../../../core/records/address';
import { ResponseState } from '../../../core/response-state';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { fromHere } from '../../../core/util/from-here';
import { BasePage } from '../../../shared/base/base-page';
import { Change } from '../../../shared/change';
import { CheckFieldComponent } from '../../../shared/form/check-field.component';
import { PAGE } from '../../../shared/page';
import { BillingNoticeComponent } from '../address-book/billing-notice.component';
import { AddressDrafts } from '../address-drafts.service';
import { AddressFormComponent } from '../address-form/address-form.component';
import { SavedAddresses } from '../saved-addresses.service';

/** Corrects an address of the address book, and says what it is used for. */
@Component({
  selector: 'app-address-book-edit',
  imports: [...PAGE, AddressFormComponent, BillingNoticeComponent, CheckFieldComponent],
  templateUrl: './address-book-edit.page.html',
})
export class AddressBookEditPage extends BasePage {
  private readonly drafts = inject(AddressDrafts);
  readonly address = this.drafts.open(handedOver(inject(ActivatedRoute).snapshot.queryParams)!);
  cbShip = isForShipping(this.address);
  cbBill = isForBilling(this.address);
  readonly saving = new Change();

  @ViewChild(AddressFormComponent) private readonly form!: AddressFormComponent;
  private readonly customerRest = inject(CustomerRest);
  private readonly saved = inject(SavedAddresses);

  saveAddress(): void {
    const isHere = fromHere();
    const request = this.form.save((address) => this.saveBook(address));
    this.saving.run(request, {
      done: () => (isHere() ? this.cancel() : this.drafts.forget(this.address)),
      refused: (answer) => this.form.refuse(answer.state),
      unclear: () => undefined,
    });
  }

  /** Back to the address book, without what was typed. */
  cancel(): void {
    this.drafts.forget(this.address);
    void this.navCtrl.pop();
  }

  private saveBook(address: CustomerAddress) {
    const { cbShip, cbBill } = this;
    const request = this.customerRest.saveCustomerAddress(address, cbShip, cbBill, 'edit');
    return this.saved.save(address, request, (kept) =>
      isForShipping(kept) === cbShip && isForBilling(kept) === cbBill ? { state: ResponseState.Success } : undefined,
    );
  }
}

const isForShipping = ({ addressType }: CustomerAddress) => !!addressType?.startsWith('Shipping');
const isForBilling = ({ addressType }: CustomerAddress) => !!addressType?.endsWith('BillingAddress');

const handedOver = ({ address }: { address?: string }) => inject(HandOver).take<CustomerAddress>(address);

/** Opened by its address alone the page knows nothing to edit. */
const hasAddress: CanActivateFn = ({ queryParams }) =>
  !!handedOver(queryParams) || inject(Router).parseUrl('/address-book');

export const AddressBookEditPageModule: Routes = [
  { path: '', component: AddressBookEditPage, canActivate: [hasAddress] },
];

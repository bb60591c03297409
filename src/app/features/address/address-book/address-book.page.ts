import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { map, takeUntil } from 'rxjs';
import { HandOver } from '../../../core/hand-over';
import { CustomerAddress, CustomerAddressType } from '../../../core/records/address';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { say } from '../../../core/say';
import { BasePage } from '../../../shared/base/base-page';
import { Change, wasNotRefused, whenDone } from '../../../shared/change';
import { ConfirmAlertHelper } from '../../../shared/confirm/confirm-alert-helper';
import { Loaded } from '../../../shared/loaded';
import { PAGE } from '../../../shared/page';
import { SavedAddresses } from '../saved-addresses.service';
import { BillingNoticeComponent } from './billing-notice.component';

const SHIPPING = 'Default Shipping Address';
const BILLING = 'Default Billing Address';

/** What a saved address stands for. */
const USES: Partial<Record<CustomerAddressType, string[]>> = {
  ShippingAddress: [SHIPPING],
  BillingAddress: [BILLING],
  ShippingBillingAddress: [SHIPPING, BILLING],
};

/** The customer's saved addresses. A new one is made in the checkout. */
@Component({
  selector: 'app-address-book',
  imports: [...PAGE, BillingNoticeComponent],
  templateUrl: './address-book.page.html',
  styleUrl: './address-book.page.css',
})
export class AddressBookPage extends BasePage {
  readonly book = new Loaded(() => this.customerRest.customerAddressBook());
  readonly deleting = new Change();

  private readonly customerRest = inject(CustomerRest);
  private readonly handOver = inject(HandOver);
  private readonly alertCtrl = inject(AlertController);

  constructor() {
    super();
    this.followAsker(() => this.book.load('somebody else'));
    inject(SavedAddresses)
      .saved$.pipe(takeUntil(this.destroy$))
      .subscribe(() => this.book.outdate());
  }

  ionViewWillEnter(): void {
    this.book.load('in sight');
  }

  usesOf({ addressType }: CustomerAddress): string[] {
    return USES[addressType ?? 'NormalAddress'] ?? [];
  }

  toEditPage(address: CustomerAddress): void {
    const queryParams = { address: this.handOver.give(address) };
    void this.navCtrl.navigateForward('/address-book-edit', { queryParams });
  }

  toDel(addressId: number): void {
    const question = 'Do you confirm to delete this address?'.zvtranslate();
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () => this.delete(addressId), question);
  }

  private delete(addressId: number): void {
    const reload = () => {
      say('Deleted');
      this.book.load('changed');
    };
    const request = this.customerRest.delCustomerAddress(addressId);
    const hasGone = this.customerRest
      .customerAddressBook()
      .pipe(map((book) => !book.some(({ customerAddress }) => customerAddress.id === addressId)));
    const isDone = (answer: unknown) => !!answer && wasNotRefused(answer);
    this.deleting.run(request, { isDone, done: reload, unclear: () => whenDone(hasGone, reload) });
  }
}

export const AddressBookPageModule: Routes = [{ path: '', component: AddressBookPage }];

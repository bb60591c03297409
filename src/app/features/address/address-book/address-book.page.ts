import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { map, takeUntil } from 'rxjs';
import { announce } from '../../../core/announce';
import { PageArguments } from '../../../core/page-arguments';
import { CustomerAddress, CustomerAddressType } from '../../../core/records/address';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { BasePage } from '../../../shared/base/base-page';
import { ConfirmAlertHelper } from '../../../shared/confirm/confirm-alert-helper';
import { ifConfirmed, Mutation, wasNotRefused } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { AddressSaver } from '../address-saver.service';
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
  imports: [...PAGE_IMPORTS, BillingNoticeComponent],
  templateUrl: './address-book.page.html',
  styleUrl: './address-book.page.css',
})
export class AddressBookPage extends BasePage {
  readonly book = new RecordLoader(() => this.customerRest.customerAddressBook());
  readonly deleting = new Mutation();

  private readonly customerRest = inject(CustomerRest);
  private readonly handOver = inject(PageArguments);
  private readonly alertCtrl = inject(AlertController);

  constructor() {
    super();
    this.onSessionChange(() => this.book.load('session-changed'));
    inject(AddressSaver)
      .saved$.pipe(takeUntil(this.destroy$))
      .subscribe(() => this.book.dropIfReloadFails());
  }

  ionViewWillEnter(): void {
    this.book.load('refresh');
  }

  usesOf({ addressType }: CustomerAddress): string[] {
    return USES[addressType ?? 'NormalAddress'] ?? [];
  }

  toEditPage(address: CustomerAddress): void {
    const queryParams = { address: this.handOver.store(address) };
    void this.navCtrl.navigateForward('/address-book-edit', { queryParams });
  }

  toDel(addressId: number): void {
    const question = 'Do you confirm to delete this address?'.zvtranslate();
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () => this.delete(addressId), question);
  }

  private delete(addressId: number): void {
    const reload = () => {
      announce('Deleted');
      this.book.load('invalidated');
    };
    const request = this.customerRest.delCustomerAddress(addressId);
    const hasGone = this.customerRest
      .customerAddressBook()
      .pipe(map((book) => !book.some(({ customerAddress }) => customerAddress.id === addressId)));
    const isDone = (answer: unknown) => !!answer && wasNotRefused(answer);
    this.deleting.run(request, {
      isSuccess: isDone,
      onSuccess: reload,
      onUnknownOutcome: () => ifConfirmed(hasGone, reload),
    });
  }
}

export const AddressBookPageModule: Routes = [{ path: '', component: AddressBookPage }];

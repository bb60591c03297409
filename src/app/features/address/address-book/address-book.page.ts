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
import { ifServerConfirms, Mutation, wasNotRefused } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { AddressSaver } from '../address-saver.service';
import { BillingNoticeComponent } from './billing-notice.component';

const SHIPPING_LABEL = 'Default Shipping Address';
const BILLING_LABEL = 'Default Billing Address';

const DEFAULT_LABELS: Partial<Record<CustomerAddressType, string[]>> = {
  ShippingAddress: [SHIPPING_LABEL],
  BillingAddress: [BILLING_LABEL],
  ShippingBillingAddress: [SHIPPING_LABEL, BILLING_LABEL],
};

/** Lists the customer's saved addresses. New addresses are added in the checkout. */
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
  private readonly pageArguments = inject(PageArguments);
  private readonly alertCtrl = inject(AlertController);

  constructor() {
    super();
    this.onSessionChange(() => this.book.load('session-changed'));
    inject(AddressSaver)
      .saved$.pipe(takeUntil(this.destroy$))
      .subscribe(() => this.book.markOutdated());
  }

  ionViewWillEnter(): void {
    this.book.load('refresh');
  }

  defaultLabelsOf({ addressType }: CustomerAddress): string[] {
    return DEFAULT_LABELS[addressType ?? 'NormalAddress'] ?? [];
  }

  toEditPage(address: CustomerAddress): void {
    const queryParams = { address: this.pageArguments.store(address) };
    void this.navCtrl.navigateForward('/address-book-edit', { queryParams });
  }

  /** Deletes the address after a confirmation. */
  toDel(addressId: number): void {
    const question = 'Do you confirm to delete this address?'.zvtranslate();
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () => this.delete(addressId), question);
  }

  /** Deletes the address and reloads the list, or shows an error. */
  private delete(addressId: number): void {
    const onDeleted = () => {
      announce('Removed');
      this.book.load('invalidated');
    };
    const request = this.customerRest.delCustomerAddress(addressId);
    const isDeleted = this.customerRest
      .customerAddressBook()
      .pipe(map((book) => !book.some(({ customerAddress }) => customerAddress.id === addressId)));
    const isAccepted = (response: unknown) => !!response && wasNotRefused(response);
    this.deleting.run(request, {
      isSuccess: isAccepted,
      onSuccess: onDeleted,
      onUnknownOutcome: () => ifServerConfirms(isDeleted, onDeleted),
    });
  }
}

/** Routes of the page. */
export const AddressBookPageModule: Routes = [{ path: '', component: AddressBookPage }];

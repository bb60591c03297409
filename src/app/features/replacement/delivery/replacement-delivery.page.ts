import { Component, inject, Input, OnInit } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { LocalAmount } from '../../../core/money/amount-types';
import {
  ReplacementShippingChoice,
  ReplacementShippingData,
  ReplacementShippingOption,
} from '../../../core/records/replacement';
import { Currency } from '../../../core/records/session';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { Id } from '../../../core/rest/session-params';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { percentOffText } from '../../../shared/money-lines/money-line';
import { Mutation, wasNotRefused } from '../../../shared/mutation';
import { BackService } from '../../../shared/navigation/back.service';
import { PriceComponent } from '../../../shared/price/price.component';
import { RecordLoader } from '../../../shared/record-loader';
import { orderMoney, toOrderCurrency } from '../shared/order-money';
import { type ReplacementDeliveryProps, ReplacementParcel } from './open-delivery';
import { shippingPrice } from './shipping-price';

/** Lists the shipping methods for a parcel of an order with missing goods. */
@Component({
  selector: 'app-replacement-delivery',
  imports: [AppSharedModule, IonContent, ModalHeadComponent, PriceComponent],
  templateUrl: './replacement-delivery.page.html',
  styleUrl: './replacement-delivery.page.css',
})
export class ReplacementDeliveryPage extends BasePage implements ReplacementDeliveryProps, OnInit {
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  @Input() orderId: Id = this.query['orderId'] ?? '';
  @Input() deliveryId?: number = Number(this.query['deliveryId']) || undefined;
  /** Number of products in the parcel. */
  @Input() invoiceCategory?: number = Number(this.query['invoiceCategory']) || undefined;
  /** Kind of parcel. */
  @Input() stop: ReplacementParcel = Number(this.query['stop']) || ReplacementParcel.Replacement;
  /** Currency in which the order is shown. Default: the customer's. */
  @Input() appCurrency?: Currency;

  /** Set by Ionic if the page is a modal. */
  modal?: HTMLIonModalElement;

  readonly methods = new RecordLoader<ReplacementShippingData>(
    () => this.rest.shippingMethodInReplacement(this.invoiceCategory, this.orderId, this.deliveryId, this.stop),
    (data) => this.onMethodsLoaded(data),
  );
  readonly choosing = new Mutation();
  checkedShippingMethodId?: number;
  /** Shipping weight in grams, with the method that was selected when the list was loaded. */
  weight?: number;
  readonly priceOf = shippingPrice;
  readonly offText = percentOffText;

  private readonly rest = inject(ReplacementRest);
  private readonly back = inject(BackService);
  private readonly loadingCtrl = inject(LoadingController);

  constructor() {
    super();
    this.onSessionChange(() => this.methods.load('session-changed'));
  }

  ngOnInit(): void {
    this.methods.load('first-load');
  }

  /** The address without the name, line by line. The server sends the street in one of two pairs of fields. */
  get addressLines(): string[] {
    const { address1, address2, street1, street2, city, state, zip, countryName, phone } =
      this.methods.value?.shippingAddress ?? {};
    const join = (...parts: (string | undefined)[]) => parts.filter((part) => part?.trim()).join(', ');
    const street = join(address1 ?? street1, address2 ?? street2);
    return [street, join(city, state, zip), countryName, phone?.replace('+', '')].filter((line) => !!line) as string[];
  }

  isChosen({ shipping }: ReplacementShippingOption): boolean {
    return shipping.id === this.checkedShippingMethodId;
  }

  toLocalAmount(usd: number | undefined): LocalAmount {
    return toOrderCurrency(usd, this.appCurrency);
  }

  money(usd: number | undefined): string {
    return orderMoney(usd, this.appCurrency);
  }

  /** Returns the label with the shipping discount, or an empty text. */
  discountOf(option: ReplacementShippingOption): string {
    return option.isFreeShipping ? '' : percentOffText(shippingPrice(option)?.discount ?? 0);
  }

  /**
   * Saves the selected shipping method on the server, and closes the page with it. Without a selection, or if the server
   * refuses, only shows a message.
   */
  clickSelectShippingMethod(): void {
    const id = this.checkedShippingMethodId;
    if (id === undefined) return void this.toasts.show('Please select Shipping Method!');
    const isSamePage = createSamePageCheck();
    this.choosing.run(this.rest.reSelectShippingMethod(this.orderId, id), {
      // covers the page, so that it can't be closed without a result while the server already has the new method
      loading: this.loadingCtrl,
      isSuccess: wasNotRefused,
      onSuccess: (response) => isSamePage() && this.close({ ...response, choosedShipId: id }),
      // the customer can tap again: saving a method twice does no harm
      onUnknownOutcome: () => undefined,
    });
  }

  close(choice?: ReplacementShippingChoice): void {
    void (this.modal ? this.modal.dismiss(choice) : this.back.doBack());
  }

  /** Selects the current shipping method, if it is listed, and updates the shipping weight. */
  private onMethodsLoaded({ dataList, checkedId }: ReplacementShippingData): void {
    const checked = dataList?.find(({ shipping }) => String(shipping.id) === String(checkedId));
    this.checkedShippingMethodId = checked?.shipping.id;
    this.weight = (checked ?? dataList?.[0])?.finalWeight;
  }
}

/** Routes of the page. */
export const ReplacementDeliveryPageModule: Routes = [{ path: '', component: ReplacementDeliveryPage }];

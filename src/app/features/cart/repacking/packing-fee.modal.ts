import { Component, inject, Input, OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import Big from 'big.js';
import { map, Observable } from 'rxjs';
import { formatMoney } from '../../../core/money/format-money';
import { FeeJson, PackingFeeInfo } from '../../../core/records/packing';
import { Currency } from '../../../core/records/session';
import { ShoppingCartRest } from '../../../core/rest/shopping-cart-rest';
import { CommonUtils } from '../../../core/util/common-utils';
import { openHelpPage } from '../../../core/util/help-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { ifConfirmed, Mutation, Resolution, wasNotRefused } from '../../../shared/mutation';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';
import { RecordLoader } from '../../../shared/record-loader';
import { LatestRequest } from '../../../shared/request-guards';
import type { PackingFeeProps, PackingFeeResult } from './open-repacking';
import { Estimate, estimate, Measure, possibleMeasures } from './packing-estimate';
import {
  NO_REQUIREMENT,
  OTHER_PACKING,
  PACKING_TYPES,
  PackingType,
  packingType,
  packLabel,
  PERSONALIZED_SERVICE,
} from './packing-types';

/** What a customer who describes the work writes about. */
const WISHES: Record<number, string> = {
  [OTHER_PACKING]: 'Please write down your repacking requirement.',
  [PERSONALIZED_SERVICE]: 'Please write down your lettering requirement.',
};

/** Has the shop pack one line of the cart in another way, and says what that costs. */
@Component({
  selector: 'app-packing-fee',
  imports: [AppSharedModule, FieldComponent, IonContent, ModalHeadComponent, NotificationComponent],
  templateUrl: './packing-fee.modal.html',
  styleUrl: './packing-fee.modal.css',
})
export class PackingFeePage extends FormPage implements PackingFeeProps, OnInit {
  @Input({ required: true }) idx!: number;
  @Input({ required: true }) itemId!: number;
  @Input() cartType?: number;
  @Input() appCurrency?: Currency;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  readonly line = new RecordLoader<PackingFeeInfo>(
    () => this.cartRest.feeInfo(this.itemId, this.cartType),
    (line) => this.arrived(line),
  );
  type: PackingType = packingType(NO_REQUIREMENT);
  num?: number;
  /** The pack size as it stands in its field. */
  size = '';
  msg = '';
  estimate?: Estimate;
  /** The shop has no price for this work. */
  showNoSureTip = false;
  readonly saving = new Mutation();

  private readonly cartRest = inject(ShoppingCartRest);
  private readonly indicators = inject(LoadingController);
  private readonly estimates = new LatestRequest();

  /** Only what is cut is measured in parts. */
  get hasDecimal(): boolean {
    return this.type.unit === 'm/bag';
  }

  get label(): string {
    return this.type.id === OTHER_PACKING ? 'Other' : this.type.label;
  }

  /** What the customer should write about, if anything. */
  get wish(): string | undefined {
    return WISHES[this.type.id];
  }

  get measure(): Measure | undefined {
    return this.estimate?.measure ?? (this.line.value && possibleMeasures(this.line.value, this.type)[0]);
  }

  get packLabel(): string {
    return packLabel(this.type, this.estimate?.packs ?? 0);
  }

  ngOnInit(): void {
    this.line.load('replace');
  }

  amount(usd: number): string {
    const { appCurrency } = this;
    return appCurrency
      ? formatMoney(this.getFormattedMoney(appCurrency, usd), false, false, appCurrency)
      : formatMoney(usd, false, true);
  }

  async clickSelectPackingType(): Promise<void> {
    const offered = PACKING_TYPES.filter((type) => type.appliesTo(this.line.value!));
    const title = 'Repacking Requirement';
    const sheet = { dataList: [title, ...offered.map(({ label }) => label)], headerText: title };
    const chosen = await openPickerSheet(this.modalCtrl, { ...sheet, checkedValue: this.type.label }, 0.7, 0.95);
    const type = offered.find(({ label }) => label === chosen);
    if (!type || type === this.type) return;
    this.type = type;
    this.msg = '';
    this.setSize(type.hasPackSizeOne && 1);
    this.reckon();
  }

  /** Whole, or cut down to one decimal; a size of nothing is none. */
  sizeEntered(): void {
    const size = new Big(parseFloat(this.size) || 0).round(this.hasDecimal ? 1 : 0, Big.roundDown);
    this.setSize(size.toNumber() || undefined);
    this.reckon();
  }

  toPackFeeHelp(): void {
    openHelpPage('repacking');
  }

  clickSave(): void {
    const { type, num, msg, itemId, cartType, wish } = this;
    const isComplete = this.validate([
      ['wish', !!wish && CommonUtils.isBlank(msg), wish!],
      ['pack-size', !!type.unit && !num, 'Invalid input'],
    ]);
    if (!isComplete) return;
    const wanted: FeeJson = { type: type.id, num, msg: msg || undefined };
    this.saving.run(this.cartRest.addFee(itemId, wanted.type, wanted.num, wanted.msg, cartType), {
      // whoever opened the sheet hears of it only when it closes by itself
      loading: this.indicators,
      isSuccess: (answer) => answer != null && wasNotRefused(answer),
      onSuccess: (answer) => this.finish(wanted, Number(answer?.message || 0)),
      onUnknownOutcome: () => this.lookUp(wanted),
    });
  }

  close(result?: PackingFeeResult): void {
    void this.modal.dismiss(result);
  }

  private arrived({ isLettering, feeJson }: PackingFeeInfo): void {
    this.type = packingType(isLettering ? PERSONALIZED_SERVICE : (feeJson?.type ?? NO_REQUIREMENT));
    this.setSize(feeJson?.num);
    this.msg = feeJson?.msg ?? '';
    if (feeJson?.sure) this.reckon();
    // the shop tried, and had no price
    else this.showNoSureTip = feeJson?.sure !== undefined;
  }

  private setSize(size: number | undefined): void {
    this.num = size;
    this.size = size?.toFixed(this.hasDecimal ? 1 : 0) ?? '';
  }

  /** Asks what the chosen work costs. An answer to an earlier choice no longer counts. */
  private reckon(): void {
    const { type, num } = this;
    this.estimates.cancel();
    this.estimate = undefined;
    this.showNoSureTip = false;
    if (!type.unit || !num) return;
    this.estimates.switchTo(estimate(this.cartRest, this.line.value!, type, num)).subscribe({
      next: (found) => {
        this.estimate = found;
        this.showNoSureTip = !found;
      },
      // the customer has heard of it, and the shop reckons by itself when it saves
      error: () => undefined,
    });
  }

  /** The answer to the saving was lost: closes when the shop has done it all the same. Else the customer can save again. */
  private lookUp(wanted: FeeJson): Observable<Resolution> {
    const question = this.cartRest.feeInfo(this.itemId, this.cartType).pipe(
      map((line) => {
        const { type = NO_REQUIREMENT, num, msg, total = 0 }: Partial<FeeJson> = line?.feeJson ?? {};
        const isSaved = type === wanted.type && (num ?? undefined) === wanted.num && (msg || undefined) === wanted.msg;
        return isSaved && total;
      }),
    );
    return ifConfirmed(question, (fee) => this.finish(wanted, fee));
  }

  private finish({ type }: FeeJson, usd: number): void {
    const { rate, scale } = this.clientInfo.currency;
    this.close({ idx: this.idx, type, fee: usd ? new Big(usd).times(rate).toFixed(scale) : 0 });
  }
}

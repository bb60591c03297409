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
import { CheckedOutcome, ifServerConfirms, Mutation, wasNotRefused } from '../../../shared/mutation';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';
import { RecordLoader } from '../../../shared/record-loader';
import { LatestRequest } from '../../../shared/request-guards';
import type { PackingFeeProps, PackingFeeResult } from './open-repacking';
import { Estimate, fetchEstimate, PackageContents, possibleContents } from './packing-estimate';
import {
  NO_REQUIREMENT,
  OTHER_PACKING,
  PACKING_TYPES,
  PackingType,
  packingType,
  packLabel,
  PERSONALIZED_SERVICE,
} from './packing-types';

const REQUIREMENT_PROMPTS: Record<number, string> = {
  [OTHER_PACKING]: 'Please write down your repacking requirement.',
  [PERSONALIZED_SERVICE]: 'Please write down your lettering requirement.',
};

/** Units of the pack size for which the form has a field. In other units, the size is always 1. */
const ENTERED_UNITS = ['pcs/bag', 'pc/bag', 'g/bag', 'm/bag', 'm/reel'];

/** Largest pack size, in any unit. */
const MAX_SIZE = 9999;

/** Lets the customer choose how the shop packs a cart line, and shows the fee. */
@Component({
  selector: 'app-packing-fee',
  imports: [AppSharedModule, FieldComponent, IonContent, ModalHeadComponent, NotificationComponent],
  templateUrl: './packing-fee.modal.html',
  styleUrl: './packing-fee.modal.css',
})
export class PackingFeePage extends FormPage implements PackingFeeProps, OnInit {
  /** Index of the line in the caller's list. */
  @Input({ required: true }) idx!: number;
  @Input({ required: true }) itemId!: number;
  /** 1 if the line is in the cart of replacements for an order, otherwise undefined. */
  @Input() cartType?: number;
  /** Currency of the order, if `cartType` is 1. */
  @Input() appCurrency?: Currency;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  readonly line = new RecordLoader<PackingFeeInfo>(
    () => this.cartRest.feeInfo(this.itemId, this.cartType),
    (line) => this.fillForm(line),
  );
  type: PackingType = packingType(NO_REQUIREMENT);
  /** Entered pack size, in the unit of the type. */
  num?: number;
  /** Text in the field for the pack size. */
  size = '';
  /** The customer's description of the packing. */
  msg = '';
  estimate?: Estimate;
  /** Whether to show that the server has no price for this packing. */
  showNoSureTip = false;
  readonly saving = new Mutation();

  private readonly cartRest = inject(ShoppingCartRest);
  private readonly indicators = inject(LoadingController);
  private readonly latestEstimate = new LatestRequest();

  /** Whether the pack size may have a decimal. */
  get hasDecimal(): boolean {
    return this.type.unit === 'm/bag';
  }

  get isSizeAlwaysOne(): boolean {
    const { unit } = this.type;
    return !!unit && !ENTERED_UNITS.includes(unit);
  }

  get label(): string {
    return this.type.id === OTHER_PACKING ? 'Other' : this.type.label;
  }

  get requirementPrompt(): string | undefined {
    return REQUIREMENT_PROMPTS[this.type.id];
  }

  /** Contents of one ordered package, in the unit on which the shown fee is based. Without a fee, in the most likely unit. */
  get packageContents(): PackageContents | undefined {
    return this.estimate?.contents ?? (this.line.value && possibleContents(this.line.value, this.type)[0]);
  }

  /** Text after the number of packs. */
  get packLabel(): string {
    return packLabel(this.type, this.estimate?.packs ?? 0);
  }

  ngOnInit(): void {
    this.line.load('first-load');
  }

  /** Converts US dollars to the currency of the order, or else of the customer, and formats the amount. */
  formatAmount(usd: number): string {
    const { appCurrency } = this;
    // `getFormattedMoney()` converts the amount
    return appCurrency
      ? formatMoney(this.getFormattedMoney(appCurrency, usd), /* withoutSign */ false, /* convert */ false, appCurrency)
      : formatMoney(usd, /* withoutSign */ false, /* convert */ true);
  }

  /** Lets the customer choose the packing type, and updates the form and the estimated fee. */
  async clickSelectPackingType(): Promise<void> {
    const offered = PACKING_TYPES.filter((type) => type.appliesTo(this.line.value!));
    const title = 'Repacking Requirement';
    const sheet = { dataList: [title, ...offered.map(({ label }) => label)], headerText: title };
    // the sheet covers 70 to 95 % of the screen
    const chosen = await openPickerSheet(this.modalCtrl, { ...sheet, checkedValue: this.type.label }, 0.7, 0.95);
    const type = offered.find(({ label }) => label === chosen);
    if (!type || type === this.type) return;
    this.type = type;
    this.msg = '';
    this.setSize(this.isSizeAlwaysOne ? 1 : undefined);
    this.updateEstimate();
  }

  /** Corrects the entered pack size if it is invalid, and updates the estimated fee. */
  onSizeChange(): void {
    const size = new Big(Math.min(parseFloat(this.size) || 0, MAX_SIZE)).round(this.hasDecimal ? 1 : 0, Big.roundDown);
    this.setSize(size.toNumber() || undefined);
    this.updateEstimate();
  }

  toPackFeeHelp(): void {
    openHelpPage('repacking');
  }

  /** Saves the packing, and closes the modal with the new fee. Shows what is missing if the form is incomplete. */
  clickSave(): void {
    const { type, num, msg, itemId, cartType, requirementPrompt } = this;
    const isComplete = this.validate([
      ['wish', !!requirementPrompt && CommonUtils.isBlank(msg), requirementPrompt!],
      ['pack-size', !!type.unit && !num, 'Invalid input'],
    ]);
    if (!isComplete) return;
    const packing: FeeJson = { type: type.id, num, msg: msg || undefined };
    this.saving.run(this.cartRest.addFee(itemId, packing.type, packing.num, packing.msg, cartType), {
      // covers the modal, so that the customer can't close it before there is a result for the caller
      loading: this.indicators,
      isSuccess: (response) => response != null && wasNotRefused(response),
      onSuccess: (response) => this.closeWithResult(packing, Number(response?.message || 0)),
      onUnknownOutcome: () => this.checkIfSaved(packing),
    });
  }

  close(result?: PackingFeeResult): void {
    void this.modal.dismiss(result);
  }

  /** Fills the form with the saved packing, if any. Requests its fee, or shows that the server has no price for it. */
  private fillForm({ isLettering, feeJson }: PackingFeeInfo): void {
    this.type = packingType(isLettering ? PERSONALIZED_SERVICE : (feeJson?.type ?? NO_REQUIREMENT));
    this.setSize(feeJson?.num);
    this.msg = feeJson?.msg ?? '';
    // `sure`: whether the server has a price, or undefined if it has not looked for one yet
    if (feeJson?.sure) this.updateEstimate();
    else this.showNoSureTip = feeJson?.sure !== undefined;
  }

  private setSize(size: number | undefined): void {
    this.num = size;
    this.size = size?.toFixed(this.hasDecimal ? 1 : 0) ?? '';
  }

  /** Shows the fee for the chosen packing, or that the server has no price. Without a pack size, only removes the old fee. */
  private updateEstimate(): void {
    const { type, num } = this;
    this.latestEstimate.cancel();
    this.estimate = undefined;
    this.showNoSureTip = false;
    if (!type.unit || !num) return;
    this.latestEstimate.switchTo(fetchEstimate(this.cartRest, this.line.value!, type, num)).subscribe({
      next: (result) => {
        this.estimate = result;
        this.showNoSureTip = !result;
      },
      // the error was already shown, and the server calculates the fee again when it saves
      error: () => undefined,
    });
  }

  /**
   * Checks whether the server has saved the packing, after the response was lost. If it has, emits a function that closes the
   * modal with the fee. If not, emits false: the outcome stays unknown.
   */
  private checkIfSaved(packing: FeeJson): Observable<CheckedOutcome> {
    const feeIfSaved = this.cartRest.feeInfo(this.itemId, this.cartType).pipe(
      map((line) => {
        const { type = NO_REQUIREMENT, num, msg, total = 0 }: Partial<FeeJson> = line?.feeJson ?? {};
        const isSaved =
          type === packing.type && (num ?? undefined) === packing.num && (msg || undefined) === packing.msg;
        return isSaved && total;
      }),
    );
    return ifServerConfirms(feeIfSaved, (fee) => this.closeWithResult(packing, fee));
  }

  /** Closes the modal with the saved packing, and its fee in the customer's currency. */
  private closeWithResult({ type }: FeeJson, usd: number): void {
    const { rate, scale } = this.clientInfo.currency;
    this.close({ idx: this.idx, type, fee: usd ? new Big(usd).times(rate).toFixed(scale) : 0 });
  }
}

import { NgTemplateOutlet } from '@angular/common';
import { Component, EventEmitter, inject, Input, Output, TemplateRef, ViewChild } from '@angular/core';
import { map } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { CustomerVipInfo } from '../../../core/records/vip';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { AppSharedModule } from '../../../shared/app-shared';
import { openGlobalModal } from '../../../shared/global-modal/global-modal.component';
import { ifServerConfirms, Mutation, wasNotRefused } from '../../../shared/mutation';
import { mayUpgradeEarly } from '../../../shared/vip-levels';

const THANKS =
  "Thank you for your continued support! Your total spending has qualified you for VIP status. As a VIP, you'll enjoy an extra shipping discount on top of your regular discount, which means even more savings for you.";
const NOTES = [
  '1. If you choose to upgrade early, the current shipping discount program will end immediately (originally scheduled to run until March 31, 2026).',
  '2. If you do not wish to upgrade early, please simply ignore this reminder. Your current shipping discount will remain active until March 31, 2026, and your new VIP benefits will automatically start on April 1, 2026.',
  '3. For details on your VIP benefits, please refer to the information under Home > My Account > VIP Shipping Discount. On this page, you can view your progress, detailed benefits, and all related rules anytime.',
  '4. This application is valid until March 31, 2026. Please review carefully before applying.',
  'If you have any questions, feel free to contact our customer service team.',
];
const SUBMITTED =
  'Your VIP application has been submitted. We will process it within 24 hours. Please check "Home > My Account > VIP Shipping Discount" later for updates on your status, details, and terms.';

const SUCCESS_MESSAGE_MS = 3000;

/** Offers customers who have qualified for VIP an early upgrade, which ends their old shipping discount. */
@Component({
  selector: 'app-early-upgrade',
  imports: [AppSharedModule, NgTemplateOutlet],
  templateUrl: './early-upgrade.component.html',
  styleUrl: './early-upgrade.component.css',
})
export class EarlyUpgradeComponent {
  @Input() vip?: CustomerVipInfo;
  /** Emits when the server has accepted the application. The VIP data may have changed. */
  @Output() readonly applied = new EventEmitter<void>();

  readonly thanks = THANKS;
  readonly notes = NOTES;
  readonly submitted = SUBMITTED;
  readonly applying = new Mutation();

  @ViewChild('explanation') private readonly explanation!: TemplateRef<unknown>;
  @ViewChild('confirmation') private readonly confirmation!: TemplateRef<unknown>;
  private readonly modalCtrl = inject(ModalController);
  private readonly customerRest = inject(CustomerRest);
  private explanationModal?: HTMLIonModalElement;

  get isOffered(): boolean {
    return mayUpgradeEarly(this.vip);
  }

  get textAfterLink(): string {
    const { lang } = ClientInfo.instance;
    if (lang === 'jp') return '';
    return lang === 'en' || lang === 'es' ? ' . ' : ' ! ';
  }

  async openVipTip(): Promise<void> {
    this.explanationModal = await this.openDialog(this.explanation, THANKS);
  }

  closeVip(): void {
    void this.explanationModal?.dismiss();
  }

  /**
   * Applies for the early VIP upgrade. If accepted, emits `applied`, closes the explanation and shows a confirmation for a
   * few seconds. Otherwise shows an error.
   */
  customerApplyOpenVip(): void {
    const isSamePage = createSamePageCheck();
    const onAccepted = () => void this.showSubmitted(isSamePage);
    this.applying.run(this.customerRest.customerApplyOpenVip(), {
      isSuccess: wasNotRefused,
      onSuccess: onAccepted,
      onUnknownOutcome: () =>
        ifServerConfirms(
          this.customerRest.getAccountHomeInfo().pipe(map((info) => !!info && !mayUpgradeEarly(info.customerVipInfo))),
          onAccepted,
        ),
    });
  }

  /** Emits `applied`, closes the explanation and, if `isSamePage()`, shows a confirmation for a few seconds. */
  private async showSubmitted(isSamePage: () => boolean): Promise<void> {
    this.applied.emit();
    await this.explanationModal?.dismiss();
    if (!isSamePage()) return;
    const modal = await this.openDialog(this.confirmation, SUBMITTED);
    setTimeout(() => void modal.dismiss(), SUCCESS_MESSAGE_MS);
  }

  private openDialog(template: TemplateRef<unknown>, ariaLabel: string): Promise<HTMLIonModalElement> {
    return openGlobalModal(this.modalCtrl, { template, content: ariaLabel.zvtranslate() });
  }
}

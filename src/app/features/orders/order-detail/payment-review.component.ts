import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PaymentReview } from '../../../core/records/order';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';

interface Verdict {
  icon: string;
  colour: string;
  title: string;
  end: string;
  text: string;
  /** The customer may have questions. */
  isOpen?: boolean;
}

const VERDICTS: Partial<Record<PaymentReview, Verdict>> = {
  SUCCEEDED: {
    icon: 'checkmark-circle',
    colour: 'good',
    title: 'Review succeeded',
    end: '!',
    text: 'Your payment was approved and we will arrange shipping for you as soon as possible.',
  },
  PROGRESS: {
    icon: 'time-outline',
    colour: 'money',
    title: 'Under Review',
    end: ' ...',
    text: 'Please be patient. We will arrange shipping for you as soon as possible after the review is approved.If you have any questions, please ',
    isOpen: true,
  },
  FAILED: {
    icon: 'alert-circle',
    colour: 'bad',
    title: 'Review failed',
    end: '!',
    text: 'Your payment has not been approved, if you have any questions, please ',
    isOpen: true,
  },
};

/** The shop looks at some payments before it sends the goods. */
@Component({
  selector: 'app-payment-review',
  imports: [AppSharedModule],
  template: `
    @if (verdict; as found) {
      <div class="zv-tip" [class]="found.colour" role="status">
        <zv-icon [name]="found.icon" />
        <p>
          <b>{{ found.title | zvtranslate }}{{ found.end | zvtranslate }}</b>
          <br />{{ found.text | zvtranslate }}
          @if (found.isOpen) {
            <button type="button" class="zv-link zv-reach" (click)="toContactUs()">
              {{ 'contact our customer service.' | zvtranslate }}
            </button>
          }
        </p>
      </div>
    }
  `,
  styles: `
    .zv-tip {
      margin-top: var(--zv-3);
    }
  `,
})
export class PaymentReviewComponent {
  @Input({ required: true }) state!: PaymentReview;

  private readonly navCtrl = inject(NavController);

  get verdict(): Verdict | undefined {
    return VERDICTS[this.state];
  }

  toContactUs(): void {
    openPage(this.navCtrl, '/contact-us');
  }
}

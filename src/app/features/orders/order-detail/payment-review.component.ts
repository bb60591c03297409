import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PaymentReview } from '../../../core/records/order';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';

interface ReviewResult {
  icon: string;
  tipClass: string;
  title: string;
  punctuation: string;
  text: string;
  hasContactLink?: boolean;
}

const RESULTS: Partial<Record<PaymentReview, ReviewResult>> = {
  SUCCEEDED: {
    icon: 'checkmark-circle',
    tipClass: 'good',
    title: 'Review succeeded',
    punctuation: '!',
    text: 'Your payment was approved and we will arrange shipping for you as soon as possible.',
  },
  PROGRESS: {
    icon: 'time-outline',
    tipClass: 'money',
    title: 'Under Review',
    punctuation: ' ...',
    text: 'Please be patient. We will arrange shipping for you as soon as possible after the review is approved.If you have any questions, please ',
    hasContactLink: true,
  },
  FAILED: {
    icon: 'alert-circle',
    tipClass: 'bad',
    title: 'Review failed',
    punctuation: '!',
    text: 'Your payment has not been approved, if you have any questions, please ',
    hasContactLink: true,
  },
};

/** Shows the result of the shop's review of the payment. */
@Component({
  selector: 'app-payment-review',
  imports: [AppSharedModule],
  template: `
    @if (result; as review) {
      <div class="zv-tip" [class]="review.tipClass" role="status">
        <zv-icon [name]="review.icon" />
        <p>
          <b>{{ review.title | zvtranslate }}{{ review.punctuation | zvtranslate }}</b>
          <br />{{ review.text | zvtranslate }}
          @if (review.hasContactLink) {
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

  get result(): ReviewResult | undefined {
    return RESULTS[this.state];
  }

  toContactUs(): void {
    openPage(this.navCtrl, '/contact-us');
  }
}

import { Component, inject } from '@angular/core';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ProductVisit } from '../product-visit';
import { VoicePages } from './voice-pages.service';

/** What somebody wanted to know about the product, and the shop's answer. */
@Component({
  selector: 'app-questions',
  imports: [AppSharedModule],
  template: `
    @let first = visit.detail!.productQuestions[0];
    <div class="zv-top">
      <h2>{{ 'Customer Questions' | zvtranslate }}</h2>
      @if (first) {
        <button type="button" class="zv-link" (click)="toCustomerQues()">{{ 'More' | zvtranslate }} &gt;&gt;</button>
      }
    </div>
    @if (first) {
      <dl>
        <div>
          <dt>Q</dt>
          <dd>
            <b>{{ first.question }}</b>
            <small>By {{ first.customerName }}, {{ first.createDate }}, PT</small>
          </dd>
        </div>
        <div>
          <dt>A</dt>
          <dd>{{ first.answer }}</dd>
        </div>
      </dl>
    }
    <button type="button" class="zv-btn" (click)="ask()">{{ 'Ask a Question' | zvtranslate }}</button>
  `,
  styles: `
    dl {
      display: grid;
      gap: var(--zv-2);
    }
    div:not(.zv-top) {
      display: flex;
      gap: var(--zv-2);
    }
    dt {
      flex: none;
      width: 22px;
      height: 22px;
      border-radius: var(--zv-round-s);
      font: var(--zv-tiny);
      line-height: 22px;
      text-align: center;
      background: var(--zv-light-deep);
    }
    div + div dt {
      background: var(--zv-green-deep);
      color: var(--zv-on);
    }
    b {
      font-weight: 600;
    }
    small {
      display: block;
      font: var(--zv-small);
      color: var(--zv-ink-3);
    }
    .zv-btn {
      width: 100%;
      min-height: var(--zv-touch);
      margin-top: var(--zv-3);
    }
  `,
})
export class QuestionsComponent {
  readonly visit = inject(ProductVisit);
  private readonly pages = inject(VoicePages);

  toCustomerQues(): void {
    this.pages.open('customer-questions-list', TrackPosition.ProductQuestionsMore);
  }

  ask(): void {
    this.pages.open('customer-questions-list', TrackPosition.AskAQuestion);
  }
}

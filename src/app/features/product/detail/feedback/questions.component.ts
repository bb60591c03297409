import { Component, inject } from '@angular/core';
import { ModalController } from '../../../../core/overlay-controllers';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { openAskQuestions } from '../../feedback/ask-questions.component';
import { QuestionComponent } from '../../feedback/question.component';
import { ProductPageState } from '../product-page-state';
import { FeedbackPages } from './feedback-pages.service';

@Component({
  selector: 'app-questions',
  imports: [AppSharedModule, QuestionComponent],
  template: `
    @let first = state.detail!.productQuestions?.at(0);
    <div class="zv-top">
      <h2>{{ 'Customer Questions' | zvtranslate }}</h2>
      @if (first) {
        <button type="button" class="zv-link" (click)="toCustomerQues()">{{ 'More' | zvtranslate }} &gt;&gt;</button>
      }
    </div>
    @if (first) {
      <app-question [entry]="first" />
    }
    <button type="button" class="zv-btn" (click)="askQuestion()">{{ 'Ask a Question' | zvtranslate }}</button>
  `,
  styles: `
    .zv-btn {
      width: 100%;
      min-height: var(--zv-touch);
      margin-top: var(--zv-3);
    }
  `,
})
export class QuestionsComponent {
  readonly state = inject(ProductPageState);
  private readonly pages = inject(FeedbackPages);
  private readonly modalCtrl = inject(ModalController);

  toCustomerQues(): void {
    this.pages.open('customer-questions-list', TrackPosition.ProductQuestionsMore);
  }

  /** After a sign-in if necessary, tracks the tap and opens the form for a question. */
  askQuestion(): void {
    this.pages.requireSignIn(TrackPosition.AskAQuestion, () => {
      openAskQuestions(this.modalCtrl, this.state.product);
    });
  }
}

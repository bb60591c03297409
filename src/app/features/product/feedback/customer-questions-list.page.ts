import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { Observable } from 'rxjs';
import { ProductQuestion } from '../../../core/records/product-detail';
import { PageData } from '../../../core/response-state';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { openAskQuestions } from './ask-questions.component';
import { FeedbackListPage } from './feedback-list-page';
import { QuestionComponent } from './question.component';

@Component({
  selector: 'app-customer-questions-list',
  imports: [...PAGE_IMPORTS, ListFootComponent, QuestionComponent],
  template: `
    <zv-header>{{ 'Customer Questions' | zvtranslate }}</zv-header>
    <ion-content>
      @if (pager.rows.length) {
        <section class="zv-part">
          @for (entry of pager.rows; track $index) {
            <app-question [entry]="entry" />
          }
        </section>
      }
      @if (pager.isEmpty) {
        <p class="zv-part zv-state">{{ 'No Data' | zvtranslate }}</p>
      } @else {
        <zv-list-foot [pager]="pager">
          <div class="zv-part"><i class="zv-bone"></i><i class="zv-bone"></i><i class="zv-bone"></i></div>
        </zv-list-foot>
      }
    </ion-content>
    @if (product) {
      <footer class="zv-foot">
        <button type="button" class="zv-btn main" (click)="askQuestionPage()">
          {{ 'Ask a Question' | zvtranslate }}
        </button>
      </footer>
    }
  `,
})
export class CustomerQuestionsListPage extends FeedbackListPage<ProductQuestion> {
  /** Tracks the tap, and opens the form for a question. */
  askQuestionPage(): void {
    const { customerId } = this.clientInfo;
    AppTracker.uploadTrackInfo({ customerId, position: TrackPosition.AskAQuestion, type: TrackType.Click });
    openAskQuestions(this.modalCtrl, this.product!);
  }

  protected override fetchPage(page: number): Observable<PageData<ProductQuestion>> {
    return this.productRest.questionProducts(this.productId, page);
  }
}

/** Routes of the page. */
export const CustomerQuestionsListPageModule: Routes = [{ path: '', component: CustomerQuestionsListPage }];

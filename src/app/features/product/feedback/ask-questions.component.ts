import { Component, inject, Input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import { ProductCard } from '../../../core/records/product-card';
import { ResponseState } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';

/** Categories of questions. The first entry means that no category is selected. */
const CATEGORIES = [
  '---------- Please select ----------',
  'Hazardous Substances Confirmation',
  'How To Use',
  'Material Confirmation',
  'Package Quantity Confirmation',
  'Process Confirmation',
  'Ready Time&Shipping Confirmation',
  'Request A New Product',
  'Size & Weight Confirmation',
  'Others Question',
];
const OTHER_QUESTION_INDEX = CATEGORIES.length - 1;

/** Opens a form for a question about the product. */
export function openAskQuestions(modals: ModalController, product: ProductCard): void {
  void openModal(modals, { component: AskQuestionsComponent, componentProps: { product } });
}

@Component({
  selector: 'app-ask-questions',
  imports: [AppSharedModule, FieldComponent, IonContent, ModalHeadComponent],
  template: `
    <zv-modal-head (closeEvent)="close()">{{ 'Ask a Question' | zvtranslate }}</zv-modal-head>
    <ion-content>
      <section class="zv-part about">
        <span class="zv-pic"><img [src]="product.base.image" alt="" /></span>
        <p [innerHTML]="product.base.name | keepHtml"></p>
      </section>
      <form class="zv-part zv-form" (submit)="submitMoreInfoData()">
        <zv-field
          name="category"
          kind="choice"
          label="Category"
          [required]="true"
          [value]="categoryType ? (category | zvtranslate) : ''"
          [placeholder]="category"
          (choose)="openCategoryPicker()"
        />
        <zv-field
          name="comments"
          kind="textarea"
          label="Comments"
          maxlength="500"
          placeholder="Please enter your request here"
          [required]="isOtherQuestion"
          [(value)]="comments"
        />
        <button type="submit" class="zv-btn main" [disabled]="sending.isPending">{{ 'Submit' | zvtranslate }}</button>
        <button type="button" class="zv-btn" (click)="close()">{{ 'Close' | zvtranslate }}</button>
      </form>
    </ion-content>
  `,
  styles: `
    .about {
      display: flex;
      gap: var(--zv-3);
      font: var(--zv-small);
    }
    .zv-pic {
      flex: none;
      width: 72px;
      border-radius: var(--zv-2);
    }
  `,
})
export class AskQuestionsComponent extends FormPage {
  @Input({ required: true }) product!: ProductCard;

  /** Index of the selected category in `CATEGORIES`. */
  categoryType = 0;
  comments = '';

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  private readonly productRest = inject(ProductRest);

  get category(): string {
    return CATEGORIES[this.categoryType];
  }

  get isOtherQuestion(): boolean {
    return this.categoryType === OTHER_QUESTION_INDEX;
  }

  /** Lets the customer choose a category. A choice removes the field's error message. */
  async openCategoryPicker(): Promise<void> {
    const props = { dataList: CATEGORIES, checkedValue: this.category };
    const chosen = await openPickerSheet(this.modalCtrl, props, /* heights */ 0.65, 0.85);
    if (chosen === undefined) return;
    this.categoryType = CATEGORIES.indexOf(chosen);
    this.errors.delete('category');
  }

  /** Sends the question, confirms that and closes the form. If the form is incomplete, only shows its errors. */
  submitMoreInfoData(): void {
    const comments = this.comments.trim();
    const isComplete = this.validate([
      ['category', !this.categoryType, 'Please select a category.'],
      ['comments', this.isOtherQuestion && !comments, 'Please input your request.'],
    ]);
    if (!isComplete) return;
    const { id: productId } = this.product.base;
    const { customerId } = this.clientInfo;
    const position = TrackPosition.AskAQuestionSubmit;
    const request = this.productRest.requestMoreInformation(
      productId,
      this.category.zvtranslate(),
      comments || undefined,
    );
    this.sending.run(request, {
      // an empty response also means success
      isSuccess: (response) => response?.state !== ResponseState.SystemError,
      onSuccess: () => {
        AppTracker.uploadTrackInfo({ customerId, productId, position, type: TrackType.Click });
        void this.toasts.show('Submission Successful! With further information, we will notify you by email.');
        void this.modal.dismiss({ res: true });
      },
      // the text stays, so that the customer can send it again: a duplicate does less harm than a lost question
      onUnknownOutcome: () => undefined,
    });
  }

  close(): void {
    void this.modal.dismiss({ dismissed: true });
  }
}

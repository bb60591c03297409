import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { Observable } from 'rxjs';
import { CustomerImage } from '../../../core/records/product-detail';
import { PageData } from '../../../core/response-state';
import { FloatingButtonsComponent } from '../../../shared/floating-buttons/floating-buttons.component';
import { PageButtonsDirective } from '../../../shared/floating-buttons/page-buttons.directive';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { openUploadImgs } from '../shared/upload-imgs.component';
import { FeedbackListPage } from './feedback-list-page';
import { PhotoComponent } from './photo.component';

/** Photos of what customers have made with a product. */
@Component({
  selector: 'app-customer-imgs-list',
  imports: [...PAGE_IMPORTS, FloatingButtonsComponent, ListFootComponent, PageButtonsDirective, PhotoComponent],
  template: `
    <zv-header>{{ 'Customer Images' | zvtranslate }}</zv-header>
    <ion-content appPageButtons>
      @if (pager.rows.length) {
        <div class="photos">
          @for (photo of pager.rows; track photo.id) {
            <app-photo showLikeCount [photo]="photo" [productId]="productId" />
          }
        </div>
      }
      @if (pager.isEmpty) {
        <p class="zv-part zv-state" [innerHTML]="'NoPictureDisplayTips2' | zvhtml"></p>
      } @else {
        <zv-list-foot [pager]="pager">
          <div class="photos"><span class="zv-pic"></span><span class="zv-pic"></span></div>
        </zv-list-foot>
      }
    </ion-content>
    @if (product) {
      <footer class="zv-foot">
        <button type="button" class="zv-btn main" (click)="uploadImgs()">
          {{ 'Upload Your Images' | zvtranslate }}
        </button>
      </footer>
    }
    <app-floating-buttons />
  `,
  styles: `
    .photos {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: var(--zv-3);
      padding: var(--zv-3);
    }
  `,
})
export class CustomerImgsListPage extends FeedbackListPage<CustomerImage> {
  uploadImgs(): void {
    void openUploadImgs(this.modalCtrl, this.product!);
  }

  protected override fetchPage(page: number): Observable<PageData<CustomerImage>> {
    return this.productRest.imageProducts(this.productId, page);
  }
}

/** Routes of the page. */
export const CustomerImgsListPageModule: Routes = [{ path: '', component: CustomerImgsListPage }];

import { Component, inject, Input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { of, switchMap } from 'rxjs';
import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import { ProductCard } from '../../../core/records/product-card';
import { ApiResult, ResponseState } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { openHelpPage } from '../../../core/util/help-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { PhotoLibrary } from '../../../shared/camera/photo-library.service';
import { Photo, PhotoUploads } from '../../../shared/camera/photo-uploads';
import { CheckFieldComponent } from '../../../shared/form/check-field.component';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';

interface PhotoEntry extends Photo {
  /** Index in `CATEGORIES`. */
  category: number;
  /** Codes of other products in the photo, separated by spaces or line breaks. */
  otherMaterials: string;
}

const MAX_PHOTOS = 5;

/** Categories of photos. The first entry means that no category is selected. */
const CATEGORIES = [
  '—Select—',
  'Necklace',
  'Bracelet',
  'Earring',
  'Rings',
  'Jewelry Set',
  'Hair Accessories',
  'Decorations',
  'Others',
];

type PhotographedProduct = Pick<ProductCard['base'], 'id' | 'code' | 'name' | 'image'>;

/** Opens a form to upload photos of what the customer has made with a product. Resolves when the form is closed. */
export async function openUploadImgs(modals: ModalController, { base }: { base: PhotographedProduct }): Promise<void> {
  await openModal(modals, { component: UploadImgsComponent, componentProps: { product: base } });
}

@Component({
  selector: 'app-upload-imgs',
  imports: [AppSharedModule, CheckFieldComponent, FieldComponent, IonContent, ModalHeadComponent],
  templateUrl: './upload-imgs.component.html',
  styleUrl: './upload-imgs.component.css',
})
export class UploadImgsComponent extends FormPage {
  @Input({ required: true }) product!: PhotographedProduct;

  readonly uploads = new PhotoUploads<PhotoEntry>(
    'payment/uploadImg?customerShow=1&fileName=',
    () => MAX_PHOTOS,
    (photo) => {
      this.uploads.remove(photo);
      void this.toasts.show('upload camera image fail');
    },
  );
  isAnonymous = false;
  /** Product codes in `otherMaterials` that don't exist. */
  productCodes: string[] = [];

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  private readonly productRest = inject(ProductRest);
  private readonly library = inject(PhotoLibrary);
  private wasReviewTimeShown = false;

  categoryOf({ category }: PhotoEntry): string {
    return CATEGORIES[category];
  }

  /**
   * Lets the customer choose photos and uploads them. The first time, a toast says how long the review takes. If the form is
   * full, only shows a message.
   */
  async selectImage(): Promise<void> {
    const { uploads } = this;
    if (!uploads.remainingCount) return void this.toasts.show('Please upload no more than 5 pictures each time.');
    const pictures = await this.library.pick(uploads.remainingCount);
    this.errors.delete('photos');
    const entries = pictures.map((dataUrl) => ({ dataUrl, category: 0, otherMaterials: '' }));
    if (!(await uploads.add(entries)) || this.wasReviewTimeShown) return;
    this.wasReviewTimeShown = true;
    void this.toasts.showLong('We will complete the review within 2 business days after your upload.');
  }

  /** Lets the customer choose the category of a photo. A choice removes the error message of the form field `field`. */
  async selectCategory(entry: PhotoEntry, field: string): Promise<void> {
    const props = { dataList: CATEGORIES, checkedValue: this.categoryOf(entry) };
    const chosen = await openPickerSheet(this.modalCtrl, props, /* height */ 0.65);
    if (chosen === undefined) return;
    entry.category = CATEGORIES.indexOf(chosen);
    this.errors.delete(field);
  }

  /**
   * Sends the photos, thanks the customer and closes the form. If the form has errors or unknown product codes, only shows
   * these.
   */
  uploadPic(): void {
    const { entries } = this.uploads;
    const isValid = this.validate([
      ['photos', !entries.length, 'Please choose a picture.'],
      ...entries.map(({ category }, i): [string, boolean, string] => [
        `category${i}`,
        !category,
        'Please select the category.',
      ]),
    ]);
    if (!isValid || this.uploads.isUploading) return;

    const { customerId } = this.clientInfo;
    const photos = entries.map(({ category, otherMaterials, imgName }) => ({
      category,
      otherMaterials,
      imgName: imgName!,
    }));
    const save = this.productRest.checkOtherMaterials(photos.map(({ otherMaterials }) => otherMaterials)).pipe(
      switchMap((check): ReturnType<ProductRest['saveImage']> => {
        this.productCodes = check?.data ?? [];
        if (check?.state !== ResponseState.Success || this.productCodes.length) return of(check as ApiResult);
        return this.productRest.saveImage(this.product.id, customerId, Number(this.isAnonymous), photos);
      }),
    );
    this.sending.run(save, {
      isSuccess: (response) => response?.state === ResponseState.Success,
      onSuccess: () => {
        if (!this.productCodes.length) this.onSent();
      },
      // a photo may arrive twice: the shop reviews all photos before it shows them
      onUnknownOutcome: () => undefined,
    });
  }

  toHelp(): void {
    openHelpPage('photosOfWork');
  }

  close(): void {
    void this.modal.dismiss({ dismissed: true });
  }

  /** Tracks the success, thanks the customer and closes the form. */
  private onSent(): void {
    const { customerId } = this.clientInfo;
    const position = TrackPosition.PictureUploadSuccess;
    AppTracker.uploadTrackInfo({ customerId, productId: this.product.id, position, type: TrackType.Click });
    void this.toasts.show(
      'Thank you for sharing the images! We will review them ASAP and include them in the product page.',
    );
    this.close();
  }
}

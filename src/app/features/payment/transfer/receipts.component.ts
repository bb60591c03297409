import { Component, inject } from '@angular/core';
import { ToastHelper } from '../../../core/toast-helper';
import { AppSharedModule } from '../../../shared/app-shared';
import { CameraOpener } from '../../../shared/camera/camera-opener.service';
import { PhotoUploads } from '../../../shared/camera/photo-uploads';
import { FormErrors } from '../../../shared/form/form-errors';

const MAX_RECEIPTS = 5;
/** Name of the field, by which the form sets its error message. */
export const RECEIPTS_FIELD = 'receipts';

/** Receipts for a bank transfer. */
@Component({
  selector: 'app-receipts',
  imports: [AppSharedModule],
  template: `
    <div class="file">
      <button type="button" class="zv-btn" [id]="name" (click)="selectImage()">
        {{ 'Choose File' | zvtranslate }}
      </button>
      <span class="zv-note">
        @if (!photos.entries.length) {
          {{ 'Not file chosen' | zvtranslate }}<br />
        }
        ( .gif | .png | .jpeg | .jpg )<br />
        {{ 'The size of the attachment should be less than 10M !' | zvtranslate }}
      </span>
    </div>
    @if (errors.get(name); as error) {
      <p class="zv-error" role="alert">
        <zv-icon class="s" name="alert-circle" /><span>{{ error | zvtranslate }}</span>
      </p>
    }
    @if (photos.entries.length) {
      <div class="zv-shots">
        @for (photo of photos.entries; track photo) {
          <div [class.pale]="!photo.imgName">
            <span class="zv-pic"><img [src]="photo.dataUrl" alt="" /></span>
            <button
              type="button"
              class="zv-tap"
              [attr.aria-label]="'Remove' | zvtranslate"
              (click)="photos.remove(photo)"
            >
              <zv-icon name="close" />
            </button>
          </div>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--zv-2);
    }
    .file {
      display: flex;
      align-items: center;
      gap: var(--zv-3);
    }
    .file .zv-btn {
      flex: none;
      max-width: 50%;
    }
    .pale .zv-pic {
      opacity: 0.4;
    }
  `,
})
export class ReceiptsComponent {
  readonly name = RECEIPTS_FIELD;
  readonly errors = inject(FormErrors);
  readonly photos: PhotoUploads = new PhotoUploads(
    'payment/uploadImg?fileName=',
    () => MAX_RECEIPTS,
    (photo) => {
      this.photos.remove(photo);
      void this.toasts.show('upload camera image fail');
    },
  );

  private readonly camera = inject(CameraOpener);
  private readonly toasts = inject(ToastHelper);

  /** Lets the customer take or select photos, and uploads them. If the maximum is reached, only shows a toast. */
  async selectImage(): Promise<void> {
    const { remainingCount } = this.photos;
    if (remainingCount <= 0) return this.toasts.show('Please upload no more than 5 pictures each time.');
    const dataUrls = await this.camera.pickPhotos(remainingCount);
    if (dataUrls.length) this.errors.delete(RECEIPTS_FIELD);
    await this.photos.add(dataUrls.map((dataUrl) => ({ dataUrl })));
  }
}

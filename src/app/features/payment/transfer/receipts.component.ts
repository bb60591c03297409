import { Component, inject } from '@angular/core';
import { AppConfig } from '../../../core/app-config';
import { FileUpload } from '../../../core/files/file-upload';
import { ToastHelper } from '../../../core/toast-helper';
import { AppSharedModule } from '../../../shared/app-shared';
import { CameraOpener } from '../../../shared/camera/camera-opener.service';
import { FormErrors } from '../../../shared/form/form-errors';

const MAX_RECEIPTS = 5;
/** Name of the field, by which the form sets its error message. */
export const RECEIPTS_FIELD = 'receipts';

interface Receipt {
  photo: string;
  /** File name on the server. Undefined until the photo is uploaded. */
  key?: string;
}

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
        @if (!receipts.length) {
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
    @if (receipts.length) {
      <div class="zv-shots">
        @for (receipt of receipts; track receipt) {
          <div [class.pale]="!receipt.key">
            <span class="zv-pic"><img [src]="receipt.photo" alt="" /></span>
            <button type="button" class="zv-tap" [attr.aria-label]="'Remove' | zvtranslate" (click)="remove(receipt)">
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
  receipts: Receipt[] = [];

  private readonly camera = inject(CameraOpener);
  private readonly toasts = inject(ToastHelper);

  get isUploading(): boolean {
    return this.receipts.some(({ key }) => !key);
  }

  get keys(): string[] {
    return this.receipts.flatMap(({ key }) => key ?? []);
  }

  /** Lets the customer take or select photos, and uploads them. If the maximum is reached, only shows a toast. */
  async selectImage(): Promise<void> {
    const freePlaces = MAX_RECEIPTS - this.receipts.length;
    if (freePlaces <= 0) return this.toasts.show('Please upload no more than 5 pictures each time.');
    const photos = await this.camera.pickPhotos(freePlaces);
    const added = photos.slice(0, freePlaces).map((photo): Receipt => ({ photo }));
    if (added.length) this.errors.delete(RECEIPTS_FIELD);
    this.receipts = [...this.receipts, ...added];
    // one after the other, for slow networks
    for (const [i, receipt] of added.entries()) if (this.receipts.includes(receipt)) await this.upload(receipt, i);
  }

  remove(removed: Receipt): void {
    this.receipts = this.receipts.filter((receipt) => receipt !== removed);
  }

  /** Uploads the photo. If that fails, removes the receipt and shows a toast. */
  private async upload(receipt: Receipt, uniqueNameSuffix: number): Promise<void> {
    const fileName = `photo_${Date.now()}_${uniqueNameSuffix}.jpg`;
    const uploadUrl = `${AppConfig.serverUrl}payment/uploadImg?fileName=${fileName}`;
    const { success, response } = await FileUpload.uploadFile({ imageData: receipt.photo, uploadUrl, fileName });
    if (success && response) return void (receipt.key = response);
    this.remove(receipt);
    await this.toasts.show('upload camera image fail');
  }
}

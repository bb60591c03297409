import { booleanAttribute, Component, inject, Input } from '@angular/core';
import { restartPendingReads } from '../../../core/http/restartable';
import { CustomerImage } from '../../../core/records/product-detail';
import { ProductRest } from '../../../core/rest/product-rest';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { Mutation } from '../../../shared/mutation';

/** All photo components, also those on pages below the visible one. */
const photoComponents = new Set<PhotoComponent>();

/** A customer's photo, and a heart to like it. A like can't be taken back. */
@Component({
  selector: 'app-photo',
  imports: [AppSharedModule, LazyImageDirective],
  template: `
    @let uploader = 'Uploaded By {0}' | zvtranslate: photo.customerName || ('Anonymous' | zvtranslate);
    <button type="button" class="zv-pic" (click)="openPicture()">
      <img [data-original]="photo.imageName" [alt]="uploader" />
    </button>
    <button
      type="button"
      class="zv-tap like"
      [class.on]="photo.isMyLike"
      [disabled]="photo.isMyLike"
      [attr.aria-label]="'Like' | zvtranslate"
      [attr.aria-pressed]="photo.isMyLike"
      (click)="updateLike()"
    >
      @if (showLikeCount && photo.likeCount) {
        <small>{{ photo.likeCount }}</small>
      }
      <zv-icon [name]="photo.isMyLike ? 'heart' : 'heart-outline'" />
    </button>
    <p>{{ uploader }}</p>
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    .zv-pic {
      width: 100%;
      border-radius: var(--zv-2);
    }
    .zv-tap {
      --hollow: var(--zv-veil);
      position: absolute;
      top: 0;
      right: -4px;
      color: var(--zv-ink-2);
    }
    .like {
      display: flex;
      gap: 2px;
      width: auto;
      min-width: var(--zv-touch);
      padding: 0 10px;
    }
    /* readable above a picture of any colour */
    small {
      padding: 0 5px;
      border-radius: var(--zv-round-full);
      font: var(--zv-tiny);
      background: var(--zv-veil);
      color: var(--zv-ink);
    }
    .on {
      color: var(--zv-danger);
    }
    p {
      margin-top: var(--zv-1);
      font: var(--zv-small);
      font-size: 12px;
      line-height: 15px;
      overflow-wrap: anywhere;
      color: var(--zv-ink-3);
    }
  `,
})
export class PhotoComponent extends BasePage {
  @Input({ required: true }) photo!: CustomerImage;
  @Input({ required: true }) productId!: number;
  @Input({ transform: booleanAttribute }) showLikeCount = false;

  private readonly rest = inject(ProductRest);
  private readonly liking = new Mutation();

  constructor() {
    super();
    photoComponents.add(this);
    this.destroy$.subscribe(() => photoComponents.delete(this));
  }

  /** Tracks the tap and shows the enlarged photo. */
  async openPicture(): Promise<void> {
    const { customerId } = this.clientInfo;
    AppTracker.uploadTrackInfo({
      customerId,
      productId: this.productId,
      position: TrackPosition.ClickBigPicture,
      type: TrackType.Click,
    });
    const { openPictures } = await import('../../../shared/picture-slide/picture-slide.component');
    await openPictures(this.modalCtrl, { images: [this.photo.bigImageName], imgIndex: 0 });
  }

  /** Likes the photo, after a sign-in if necessary. */
  updateLike(): void {
    const { photo } = this;
    this.checkLogin(() =>
      this.liking.run(this.rest.saveLikeCount(photo.id), {
        isSuccess: (response) => response?.data !== undefined,
        // the server sends no count if the customer already liked the photo
        onSuccess: ({ data }) => markAsLiked(photo.id, data || photo.likeCount),
        // the customer can simply tap again
        onUnknownOutcome: () => undefined,
      }),
    );
  }
}

/** Marks the photo as liked in all components that show it, and restarts pending reads, which may return the old state. */
function markAsLiked(id: number, likeCount: number): void {
  // compares the ids, since a sign-in may have reloaded the page with new records
  for (const { photo } of photoComponents) if (photo.id === id) Object.assign(photo, { isMyLike: true, likeCount });
  restartPendingReads();
}

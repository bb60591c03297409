import { Component, Input, OnInit, ViewChild } from '@angular/core';
import { Routes } from '@angular/router';
import type { ModalController } from '../../core/overlay-controllers';
import { openModal } from '../../core/overlays';
import { AppSharedModule } from '../app-shared';
import { ZvCarouselComponent } from '../carousel/carousel.component';
import { LazyImageDirective } from '../directives/lazy-image.directive';

export interface PictureSlideProps {
  images: string[];
  /** URLs of the thumbnails, in the order of `images`. */
  smallImages?: string[];
  /** Shows a row of thumbnails, made of `images` if there are no `smallImages`. */
  useSmallImages?: boolean;
  /** Index of the picture that is shown first. */
  imgIndex?: number;
}

/** Shows pictures in a full-screen viewer, and waits until it is closed. */
export async function openPictures(modals: ModalController, props: PictureSlideProps): Promise<void> {
  await openModal(modals, {
    component: PictureSlideComponent,
    componentProps: { ...props },
    label: 'Pictures'.zvtranslate(),
    cssClass: 'picture-modal',
  });
}

@Component({
  selector: 'app-picture-slide',
  imports: [AppSharedModule, LazyImageDirective, ZvCarouselComponent],
  templateUrl: './picture-slide.component.html',
  styleUrl: './picture-slide.component.css',
})
export class PictureSlideComponent implements PictureSlideProps, OnInit {
  @Input() images: string[] = [];
  @Input() smallImages?: string[];
  @Input() useSmallImages = false;
  /** Index of the shown picture. */
  @Input() imgIndex = 0;

  /** Set by the framework. Missing if the viewer was opened by its URL. */
  modal?: HTMLIonModalElement;

  @ViewChild(ZvCarouselComponent) private readonly carousel?: ZvCarouselComponent<string>;

  get thumbnails(): string[] {
    if (!this.useSmallImages) return [];
    return this.smallImages?.length ? this.smallImages : this.images;
  }

  ngOnInit(): void {
    this.imgIndex = Math.max(0, Math.min(this.imgIndex, this.images.length - 1));
  }

  /** Shows a picture without an animation. */
  slideToByIndex(index: number): void {
    this.carousel?.slideTo(index, false);
  }

  close(): void {
    void this.modal?.dismiss();
  }
}

/** Routes of the page. */
export const PictureSlidePageModule: Routes = [{ path: '', component: PictureSlideComponent }];

import { Component, inject, Input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import type { ModalController } from '../../../core/overlay-controllers';
import { InspirationVideo, InspirationVideoDetail, VideoType } from '../../../core/records/discovery';
import { ProductCard } from '../../../core/records/product-card';
import { IndexRest } from '../../../core/rest/index-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { onSessionChange } from '../../../shared/on-session-change';
import { PlayerComponent } from '../../../shared/player/player.component';
import { RecordLoader } from '../../../shared/record-loader';
import { openSheet } from '../../../shared/sheet';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { RowSkeletonComponent } from '../../catalogue/shared/row-skeleton.component';
import { SaveHeartComponent } from '../shared/save-heart.component';
import { ShareInspiration } from '../shared/share-inspiration.service';
import { SUPPLY_RULES, SupplyList } from '../shared/supply-list';
import { SupplyFootComponent, SupplyListComponent } from '../shared/supply-list.component';
import { videoEmbedUrl } from './video-player';

const DISCOVERY_TAB_URL = '/tabs/discovery';

/** Opens the sheet of a video. Does nothing if the video has no id. */
export const openVideo = async (modals: ModalController, videoBasic: InspirationVideo): Promise<void> =>
  videoBasic.id ? openSheet(modals, VideoDetailModalComponent, { videoBasic }) : undefined;

/** Sheet with a video and the products it uses. Closes when a page other than the discovery tab opens. */
@Component({
  selector: 'app-video-detail-modal',
  imports: [
    AppSharedModule,
    LazyImageDirective,
    PlayerComponent,
    RowSkeletonComponent,
    SaveHeartComponent,
    SupplyFootComponent,
    SupplyListComponent,
  ],
  templateUrl: './video-detail.modal.html',
  styleUrl: './video-detail.modal.css',
})
export class VideoDetailModalComponent implements OnInit {
  @Input() videoBasic!: InspirationVideo;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  readonly supplies = new SupplyList(SUPPLY_RULES.video);
  readonly detail = new RecordLoader(
    () => this.fetchDetail(),
    (detail) => this.supplies.setProducts(productsOf(detail, this.isExternal)),
  );
  private readonly sharing = inject(ShareInspiration);
  private readonly rest = inject(IndexRest);
  private readonly actions = inject(ProductActions);

  constructor() {
    onSessionChange(() => this.detail.load('session-changed'));
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe((event) => {
        const hasLeft = event instanceof NavigationEnd && !event.urlAfterRedirects.startsWith(DISCOVERY_TAB_URL);
        if (hasLeft) this.close();
      });
  }

  /** Whether the video is not by the shop. */
  get isExternal(): boolean {
    return this.videoBasic.type === VideoType.Red;
  }

  get video(): InspirationVideo & InspirationVideoDetail {
    return { ...this.videoBasic, ...this.detail.value };
  }

  get embedUrl(): string | undefined {
    return this.detail.value && videoEmbedUrl(this.video.url);
  }

  get author(): string | undefined {
    return this.isExternal ? this.detail.value?.author : 'Zorvani';
  }

  ngOnInit(): void {
    this.detail.load('first-load');
  }

  close(): void {
    void this.modal.dismiss();
  }

  /** Closes the sheet after a tap on a filled heart, since the saved inspirations may already be open below it. */
  closeIfSaved(): void {
    if (this.videoBasic.isFavorited) this.close();
  }

  share(): void {
    const { title, url } = this.videoBasic;
    void this.sharing.openShareSheet('Share Video', title, url);
  }

  async openProduct(product: ProductCard): Promise<void> {
    await this.modal.dismiss();
    this.actions.open(product);
  }

  private fetchDetail() {
    const { id } = this.videoBasic;
    return this.isExternal ? this.rest.redVideoDetail(id) : this.rest.videoDetail(id);
  }
}

/**
 * Returns the products that the video uses: materials and tools, or `redProducts` for a video that is not by the shop. If
 * these lists are empty, returns `products`.
 */
function productsOf(detail: InspirationVideoDetail, isExternal: boolean) {
  const { redProducts, materialsProducts = [], toolsProducts = [], products } = detail;
  const used = isExternal ? redProducts : [...materialsProducts, ...toolsProducts];
  return used?.length ? used : products;
}

import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../../core/overlay-controllers';
import { SearchCond } from '../../../core/search/search-cond';
import { ClientInfo } from '../../../core/session/client-info';
import { AnalyticsAdapter } from '../../../core/tracking/analytics-adapter';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { CommonUtils } from '../../../core/util/common-utils';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { VideoComponent } from './gallery/video.component';
import { ProductPageState } from './product-page-state';

/** Values of `videoLocation` that place the video in the description. */
const DESCRIPTION_VIDEO_LOCATIONS = [2, 3];

/** Arguments of `CommonUtils.toPage()`, from the `json-data` attribute of an element in the rich text. */
interface RichBlockLink {
  cond?: Partial<SearchCond> | null;
  appUrl: string;
  url?: string;
  searchCondType: number;
}

@Component({
  selector: 'app-description',
  imports: [AppSharedModule, LazyImageDirective, VideoComponent],
  templateUrl: './description.component.html',
  styleUrl: './description.component.css',
})
export class DescriptionComponent {
  readonly state = inject(ProductPageState);
  isExpanded = false;

  private readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly analytics = new AnalyticsAdapter();

  /** URL of the video, if the description contains it. */
  get video(): string | undefined {
    const { videoUrl, videoLocation = 0 } = this.state.detail!;
    return DESCRIPTION_VIDEO_LOCATIONS.includes(videoLocation) ? videoUrl : undefined;
  }

  get richText(): string | undefined {
    return this.state.extras.value?.tagText?.join('');
  }

  /** Expands or collapses the rich text, and tracks the tap. */
  seeAll(): void {
    this.isExpanded = !this.isExpanded;
    const { customerId } = ClientInfo.instance;
    AppTracker.uploadTrackInfo({ customerId, position: this.position, type: TrackType.Click });
  }

  /** Opens the app page to which the tapped element links, if any. */
  openLink(tap: Event): void {
    const target = readLink((tap.target as Element).closest('.canClick')?.getAttribute('json-data'));
    if (!target) return;
    const { cond, appUrl, url, searchCondType } = target;
    const { navCtrl, analytics, modalCtrl, position } = this;
    CommonUtils.toPage(cond, appUrl, url, searchCondType, navCtrl, analytics, modalCtrl, position);
  }

  private get position(): TrackPosition {
    return this.isExpanded ? TrackPosition.DetailAPlusOPEN : TrackPosition.DetailAPlusHIDE;
  }
}

/** Parses a `json-data` attribute. Returns undefined if it is missing or invalid. */
function readLink(text: string | null | undefined): RichBlockLink | undefined {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch (error) {
    console.warn('data parsing failed:', error);
    return undefined;
  }
}

import { ChangeDetectorRef, Component, inject, Input, OnDestroy } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { restartPendingReads } from '../../../core/http/restartable';
import { ModalController } from '../../../core/overlay-controllers';
import { InspirationProject, InspirationVideo } from '../../../core/records/discovery';
import { IndexRest } from '../../../core/rest/index-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { openPage } from '../../../core/util/open-page';
import { IconComponent } from '../../../shared/icon/icon.component';
import { Mutation, wasNotRefused } from '../../../shared/mutation';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

const SAVED_INSPIRATIONS_URL = '/saved-inspirations';

/** All hearts, also those on pages below the visible one. */
const hearts = new Set<SaveHeartComponent>();

type Inspiration = Pick<SaveHeartComponent, 'project' | 'video'>;

/**
 * Shows on all pages whether the project or video is saved, and its number of likes, if known. Restarts pending reads, which
 * may return the old state.
 */
export function updateHearts({ project, video }: Inspiration, isSaved: boolean, likeCount?: number): void {
  const state = project ? { customerLike: isSaved, likeCount } : { isFavorited: isSaved, likeCount };
  for (const heart of hearts) {
    const record = project ? heart.project : heart.video;
    // compares the ids, since a sign-in may have reloaded the page with new records
    if (record?.id !== (project ?? video)?.id) continue;
    Object.assign(record!, state);
    heart.changeDetector.markForCheck();
  }
  restartPendingReads();
}

/** Heart that saves a project or a video. A filled heart opens the saved inspirations, where the customer can remove it. */
@Component({
  selector: 'button[appSave]',
  imports: [IconComponent, ZvTranslatePipe],
  template: `
    <zv-icon
      role="img"
      [name]="isSaved ? 'heart' : 'heart-outline'"
      [attr.aria-label]="(isSaved ? 'Saved Inspirations' : 'Like') | zvtranslate"
    />
  `,
  host: { type: 'button', class: 'zv-tap like', '[class.on]': 'isSaved', '(click)': 'onClick()' },
})
export class SaveHeartComponent implements OnDestroy {
  @Input() project?: InspirationProject;
  @Input() video?: InspirationVideo;

  readonly changeDetector = inject(ChangeDetectorRef);
  private readonly rest = inject(IndexRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly navCtrl = inject(NavController);
  private readonly router = inject(Router);
  private readonly saving = new Mutation();

  constructor() {
    hearts.add(this);
  }

  get isSaved(): boolean {
    return !!(this.project?.customerLike ?? this.video?.isFavorited);
  }

  ngOnDestroy(): void {
    hearts.delete(this);
  }

  /**
   * Saves the project or video, after a sign-in if necessary. If it is already saved, opens the saved inspirations, unless
   * that page is already open.
   */
  onClick(): void {
    const { project, video } = this;
    if (this.isSaved) {
      // the sheet of a video may be open above the saved inspirations
      if (!this.router.url.startsWith(SAVED_INSPIRATIONS_URL))
        // 1: projects, 2: videos
        openPage(this.navCtrl, SAVED_INSPIRATIONS_URL, { type: project ? 1 : 2 });
      return;
    }
    const save = () => (project ? this.saveProject(project) : this.saveVideo(video!));
    if (ClientInfo.instance.isLogin()) save();
    else void openSignIn(this.modalCtrl, { callback: save });
  }

  /** Saves the project. After a success, updates its hearts and number of likes on all pages. */
  private saveProject(project: InspirationProject): void {
    this.saving.run(this.rest.addInspProjectsLike(project.id), {
      isSuccess: (response) => response != null && wasNotRefused(response),
      // the server may leave out the count
      onSuccess: ({ data }) => updateHearts({ project }, true, data ?? project.likeCount),
      // the customer can simply tap again
      onUnknownOutcome: () => undefined,
    });
  }

  /** Saves the video. After a success, updates its hearts and number of likes on all pages. */
  private saveVideo(video: InspirationVideo): void {
    this.saving.run(this.rest.addFavoriteVideo(video.id), {
      isSuccess: (response) => response?.state === 0,
      // `add` tells whether the video is saved now
      onSuccess: ({ data }) => updateHearts({ video }, data?.add ?? true, data?.count),
      onUnknownOutcome: () => undefined,
    });
  }
}

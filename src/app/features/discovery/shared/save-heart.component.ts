import { ChangeDetectorRef, Component, inject, Input, OnDestroy } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, Subject } from 'rxjs';
import { restartPendingReads } from '../../../core/http/restartable';
import { ModalController } from '../../../core/overlay-controllers';
import { InspirationProject, InspirationVideo } from '../../../core/records/discovery';
import { IndexRest } from '../../../core/rest/index-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { openPage } from '../../../core/util/open-page';
import { IconComponent } from '../../../shared/icon/icon.component';
import { ifConfirmed, Mutation, wasNotRefused } from '../../../shared/mutation';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';
import { InspirationLookup } from './inspiration-lookup.service';

/** What the customer has saved. */
const SAVED = '/saved-inspirations';

/** Every such heart on screen, and on the pages below. */
const hearts = new Set<SaveHeartComponent>();

type Saved = Pick<SaveHeartComponent, 'project' | 'video'>;

/** What the customer has just given up: it leaves her lists, also on the pages below. */
export const unsaved$ = new Subject<Saved>();

/** All hearts of one thing show how it stands, also those of a page that was drawn anew after a sign-in on the way. */
export function updateHearts({ project, video }: Saved, isSaved: boolean, likeCount?: number): void {
  const state = project ? { customerLike: isSaved, likeCount } : { isFavorited: isSaved, likeCount };
  for (const heart of hearts) {
    const same = project ? heart.project : heart.video;
    if (same?.id !== (project ?? video)?.id) continue;
    Object.assign(same!, state);
    heart.changes.markForCheck();
  }
  restartPendingReads();
  if (!isSaved) unsaved$.next({ project, video });
}

/**
 * Saves a project or a video. Its record keeps how things stand. A full heart leads to what is saved, where it can be taken
 * out again:
 *
 *     <button appSave [project]="project"></button>
 */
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

  readonly changes = inject(ChangeDetectorRef);
  private readonly rest = inject(IndexRest);
  private readonly lookup = inject(InspirationLookup);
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

  onClick(): void {
    const { project, video } = this;
    if (this.isSaved) {
      // the sheet of a video may lie over that page
      if (!this.router.url.startsWith(SAVED)) openPage(this.navCtrl, SAVED, { type: project ? 1 : 2 });
      return;
    }
    const save = () => (project ? this.saveProject(project) : this.saveVideo(video!));
    if (ClientInfo.instance.isLogin()) save();
    else void openSignIn(this.modalCtrl, { callback: save });
  }

  private saveProject(project: InspirationProject): void {
    const { id } = project;
    this.saving.run(this.rest.addInspProjectsLike(id), {
      isSuccess: (answer) => answer != null && wasNotRefused(answer),
      // the shop need not count them
      onSuccess: ({ data }) => this.fill(project, data ?? project.likeCount),
      onUnknownOutcome: () => this.look(this.lookup.project(id), project),
    });
  }

  private saveVideo(video: InspirationVideo): void {
    const { id } = video;
    this.saving.run(this.rest.addFavoriteVideo(id), {
      isSuccess: (answer) => answer?.state === 0,
      onSuccess: ({ data }) => this.fill(video, data?.count, data?.add),
      onUnknownOutcome: () => this.look(this.lookup.video(id), video),
    });
  }

  private look(question: ReturnType<InspirationLookup['project']>, record: InspirationProject | InspirationVideo) {
    const saved = question.pipe(map((found) => found?.isSaved && found));
    return ifConfirmed(saved, ({ likeCount }) => this.fill(record, likeCount));
  }

  private fill(record: InspirationProject | InspirationVideo, likeCount?: number, isSaved = true): void {
    updateHearts(this.project ? { project: record } : { video: record }, isSaved, likeCount);
  }
}

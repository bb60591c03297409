import { Component, inject, Input, OnDestroy } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { InspirationProject, InspirationVideo } from '../../../core/records/discovery';
import { IndexRest } from '../../../core/rest/index-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { openPage } from '../../../core/util/open-page';
import { Change, whenDone } from '../../../shared/change';
import { IconComponent } from '../../../shared/icon/icon.component';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

/** Every such heart on screen, and on the pages below: after a sign-in on the way the page has been drawn anew. */
const hearts = new Set<SaveHeartComponent>();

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
  host: { type: 'button', class: 'zv-tap like', '[class.on]': 'isSaved', '(click)': 'tap()' },
})
export class SaveHeartComponent implements OnDestroy {
  @Input() project?: InspirationProject;
  @Input() video?: InspirationVideo;

  private readonly rest = inject(IndexRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly navCtrl = inject(NavController);
  private readonly saving = new Change();

  constructor() {
    hearts.add(this);
  }

  get isSaved(): boolean {
    return !!(this.project?.customerLike ?? this.video?.isFavorited);
  }

  ngOnDestroy(): void {
    hearts.delete(this);
  }

  tap(): void {
    const { project, video } = this;
    if (this.isSaved) return openPage(this.navCtrl, '/saved-inspirations', { type: project ? 1 : 2 });
    const save = () => (project ? this.saveProject(project) : this.saveVideo(video!));
    if (ClientInfo.instance.isLogin()) save();
    else void openSignIn(this.modalCtrl, { callback: save });
  }

  private saveProject(project: InspirationProject): void {
    const done = (likeCount?: number) => {
      for (const same of [project, ...[...hearts].map((heart) => heart.project)]) {
        if (same?.id === project.id) Object.assign(same, { customerLike: true, likeCount });
      }
    };
    let likes: number | undefined;
    const question = this.rest.inspirationDetail(project.id, ClientInfo.instance.currencyId).pipe(
      map((detail) => {
        likes = detail?.project?.likeCount;
        return !!detail?.project?.customerLike;
      }),
    );
    this.saving.run(this.rest.addInspProjectsLike(project.id), {
      // a refusal has no number
      isDone: (answer) => typeof answer?.data === 'number',
      done: ({ data }) => done(data),
      unclear: () => whenDone(question, () => done(likes)),
    });
  }

  private saveVideo(video: InspirationVideo): void {
    const done = (isFavorited: boolean | number, likeCount?: number) => {
      for (const same of [video, ...[...hearts].map((heart) => heart.video)]) {
        if (same?.id === video.id) Object.assign(same, { isFavorited, likeCount });
      }
    };
    let found: InspirationVideo | undefined;
    const question = this.rest.videoList().pipe(
      map(({ data }) => {
        found = Object.values(data ?? {})
          .flat()
          .find(({ id }) => id === video.id);
        return !!found?.isFavorited;
      }),
    );
    this.saving.run(this.rest.addFavoriteVideo(video.id), {
      isDone: (answer) => answer?.state === 0,
      done: ({ data }) => done(data?.add ?? true, data?.count),
      unclear: () => whenDone(question, () => done(true, found?.likeCount)),
    });
  }
}

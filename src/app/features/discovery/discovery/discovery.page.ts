import { Component, ElementRef, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { defer, tap } from 'rxjs';
import {
  AppSignInDay,
  AppSignInInfo,
  InspirationProject,
  InspirationVideo,
  PointTaskStatus,
} from '../../../core/records/discovery';
import { ResponseState } from '../../../core/response-state';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { IndexRest } from '../../../core/rest/index-rest';
import { AppEvent } from '../../../core/session/event-bus';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { openPage } from '../../../core/util/open-page';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { BasePage } from '../../../shared/base/base-page';
import { PageButtonsDirective } from '../../../shared/floating-buttons/page-buttons.directive';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { LongListComponent } from '../../../shared/long-list/long-list.component';
import { ifConfirmed, Mutation, withBaseline } from '../../../shared/mutation';
import { onTabReturn } from '../../../shared/on-tab-return';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { SubmitGuard } from '../../../shared/request-guards';
import { LoadReason } from '../../../shared/stale-data-policy';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';
import { CoverComponent } from '../shared/cover.component';
import { openPointTasks } from '../tasks/points-task.modal';
import { CoverSkeletonComponent } from './cover-skeleton.component';
import { PointsWeekComponent } from './points-week.component';
import { VideoPager } from './video-pager';

/** The sections that other pages lead to, by their number. */
const SECTIONS: Record<number, string> = { 1: 'inspirationProjects', 2: 'inspirationVideos' };

/** Milliseconds until a section that has just come stands still. */
const SECTION_LAYOUT_MS = 500;

/** Something to make, something to watch, and points for coming back: the discovery tab. */
@Component({
  selector: 'app-discovery',
  imports: [
    ...PAGE_IMPORTS,
    CoverSkeletonComponent,
    CoverComponent,
    IonRefresher,
    IonRefresherContent,
    ListFootComponent,
    LongListComponent,
    PageButtonsDirective,
    PointsWeekComponent,
  ],
  templateUrl: './discovery.page.html',
  styleUrl: './discovery.page.css',
})
export class DiscoveryPage extends BasePage {
  readonly week = new RecordLoader(() => this.customerRest.getAppSignInInfo());
  readonly projects = new RecordLoader(
    () => this.indexRest.inspirProject(),
    () => {
      if (this.discovery === 1) setTimeout(() => this.scrollToTargetModule(), SECTION_LAYOUT_MS);
    },
  );
  readonly videos = new VideoPager(() => this.indexRest.videoList().pipe(tap(() => this.scrollToTargetModule())));

  /** The section that another page leads to. What is still loading may push it away, so each answer leads there again. */
  private discovery = 0;

  private readonly customerRest = inject(CustomerRest);
  private readonly indexRest = inject(IndexRest);
  private readonly loading = inject(LoadingController);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly signingIn = new Mutation();
  private readonly asking = new SubmitGuard();

  constructor() {
    super();
    this.analytics.setScreenName('Discovery');
    this.onSessionChange(() => this.load('session-changed'));
    onTabReturn(() => this.comeBack());
    this.listen(AppEvent.Discovery_Reload, () => this.load('refresh'));
    this.listen(AppEvent.Discovery_ScrollTo, (section: number) => {
      this.discovery = section;
      this.scrollToTargetModule();
    });
    this.load('replace');
  }

  ionViewWillEnter(): void {
    this.comeBack();
  }

  load(why: LoadReason, pull?: Event): void {
    this.discovery = 0;
    this.week.load(why);
    this.projects.load(why);
    this.videos.reload(why, pull);
  }

  toPoints(): void {
    openPage(this.navCtrl, '/point');
  }

  toInfo({ id, proNameLocal }: InspirationProject): void {
    openPage(this.navCtrl, '/discovery-info', { projectId: id, projectName: proNameLocal });
  }

  async openVideo(video: InspirationVideo): Promise<void> {
    const isHere = createSamePageCheck();
    const { openVideo } = await import('../video/video-detail.modal');
    if (isHere()) await openVideo(this.modalCtrl, video);
  }

  toProjects(): void {
    openPage(this.navCtrl, '/discovery-list');
  }

  /** Signs in for today, whichever day was tapped. */
  earnPoints(): void {
    const { customerId } = this.clientInfo;
    AppTracker.uploadTrackInfo({ customerId, position: TrackPosition.AppSingIn, type: TrackType.Click });
    let today = this.week.value?.toDay;
    if (today == null) return;
    // who has just signed in finds the page loaded anew
    if (!this.clientInfo.isLogin()) return this.checkLogin(() => undefined);
    const { request, isDone } = withBaseline(
      // the tab may be open since yesterday
      this.customerRest.getAppSignInInfo().pipe(tap(({ toDay }) => (today = toDay ?? today))),
      defer(() => this.customerRest.appSingIn(today!)),
      (now, before) => newDay(before, now)?.points,
    );
    this.signingIn.run(request, {
      loading: this.loading,
      onSuccess: ({ data }) => this.signedIn(data),
      onRefused: ({ state }) => {
        const isKnown = state === ResponseState.AlreadySignedIn;
        void this.toasts.show(isKnown ? 'You have signed in today' : 'System error!');
        // on another phone
        this.week.load('invalidated');
      },
      onUnknownOutcome: () => ifConfirmed(isDone, (points) => this.signedIn(points)),
    });
  }

  toMorePoints(): void {
    if (!this.clientInfo.isLogin()) return this.checkLogin(() => undefined);
    const isHere = createSamePageCheck();
    const request = withLoadingIndicator(this.loading, this.indexRest.getPointTask());
    this.asking.exhaust(request).subscribe({
      next: (answer) => isHere() && void this.openPointsModal(answer?.data),
      // the customer has been told
      error: () => undefined,
    });
  }

  /** Points, hearts and projects may be others by now. What is on its way already is new enough. */
  private comeBack(): void {
    if (!this.week.loading) this.load('refresh');
  }

  private async openPointsModal(pointTask?: PointTaskStatus): Promise<void> {
    this.clientInfo.zvEvent.call(AppEvent.Point_Task, pointTask);
    if (!(await openPointTasks(this.modalCtrl, pointTask))) return;
    // once the sheet has gone it gives the focus back to its button, and the page would follow that
    document.addEventListener('ionModalDidDismiss', () => setTimeout(() => this.scrollTo(1)), { once: true });
  }

  private signedIn(points?: number): void {
    if (points) void this.toasts.show('Sign in successfully Get {0} points', points);
    else void this.toasts.show('You have signed in today');
    this.load('invalidated');
  }

  private scrollToTargetModule(): void {
    setTimeout(() => this.scrollTo(this.discovery), SECTION_LAYOUT_MS);
  }

  private scrollTo(section: number): void {
    this.page.querySelector(`#${SECTIONS[section]}`)?.scrollIntoView({ behavior: 'smooth' });
  }
}

/** The day on which the customer has signed in since. */
function newDay({ appSignInfos: before = [] }: AppSignInInfo, now: AppSignInInfo): AppSignInDay | undefined {
  return now.appSignInfos?.find(({ sigin }, i) => sigin && !before[i]?.sigin);
}

export const DiscoveryModule: Routes = [{ path: '', component: DiscoveryPage }];

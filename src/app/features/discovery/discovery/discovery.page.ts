import { Component, ElementRef, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { switchMap, tap } from 'rxjs';
import { markErrorsUnsent } from '../../../core/http/http-error';
import { InspirationProject, InspirationVideo, PointTaskStatus } from '../../../core/records/discovery';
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
import { Mutation } from '../../../shared/mutation';
import { onTabReturn } from '../../../shared/on-tab-return';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { SubmitGuard } from '../../../shared/request-guards';
import { LoadReason } from '../../../shared/stale-data-policy';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';
import { ProductSkeletonComponent } from '../../catalogue/shared/product-skeleton.component';
import { CoverComponent } from '../shared/cover.component';
import { openPointTasks } from '../tasks/points-task.modal';
import { PointsWeekComponent } from './points-week.component';
import { VideoPager } from './video-pager';

const SECTION_IDS: Record<number, string> = { 1: 'inspirationProjects', 2: 'inspirationVideos' };

/** Time until newly loaded content has its final position on the page. */
const SECTION_LAYOUT_MS = 500;

@Component({
  selector: 'app-discovery',
  imports: [
    ...PAGE_IMPORTS,
    CoverComponent,
    IonRefresher,
    IonRefresherContent,
    ListFootComponent,
    PageButtonsDirective,
    PointsWeekComponent,
    ProductSkeletonComponent,
  ],
  templateUrl: './discovery.page.html',
  styleUrl: './discovery.page.css',
})
export class DiscoveryPage extends BasePage {
  /** The customer's points, and the daily sign-ins of this week. */
  readonly week = new RecordLoader(() => this.customerRest.getAppSignInInfo());
  readonly projects = new RecordLoader(
    () => this.indexRest.inspirProject(),
    () => {
      // in addition to the delay of `scrollToTargetModule()`
      if (this.discovery === 1) setTimeout(() => this.scrollToTargetModule(), SECTION_LAYOUT_MS);
    },
  );
  readonly videos = new VideoPager(() => this.indexRest.videoList().pipe(tap(() => this.scrollToTargetModule())));

  /**
   * Section that another page has asked to show: 1 for the projects, 2 for the videos, 0 for none. Responses may move the
   * section, so the page scrolls to it again afterwards.
   */
  private discovery = 0;

  private readonly customerRest = inject(CustomerRest);
  private readonly indexRest = inject(IndexRest);
  private readonly loading = inject(LoadingController);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly dailySignIn = new Mutation();
  private readonly submitGuard = new SubmitGuard();

  constructor() {
    super();
    this.analytics.setScreenName('Discovery');
    this.onSessionChange(() => this.loadAll('session-changed'));
    onTabReturn(() => this.refreshUnlessLoading());
    this.listen(AppEvent.Discovery_Reload, () => this.loadAll('refresh'));
    this.listen(AppEvent.Discovery_ScrollTo, (section: number) => {
      this.discovery = section;
      this.scrollToTargetModule();
    });
    this.loadAll('first-load');
  }

  ionViewWillEnter(): void {
    this.refreshUnlessLoading();
  }

  /**
   * Loads all sections, and forgets the section that another page has asked to show.
   * @param reason decides whether the old data may stay meanwhile
   * @param pullEvent event of the refresher, completed after the request for the videos
   */
  loadAll(reason: LoadReason, pullEvent?: Event): void {
    this.discovery = 0;
    this.week.load(reason);
    this.projects.load(reason);
    this.videos.reload(reason, pullEvent);
  }

  toPoints(): void {
    openPage(this.navCtrl, '/point');
  }

  toProject({ id, proNameLocal }: InspirationProject): void {
    openPage(this.navCtrl, '/discovery-info', { projectId: id, projectName: proNameLocal });
  }

  /** Opens the sheet of the video, unless the customer has left the page meanwhile. */
  async openVideo(video: InspirationVideo): Promise<void> {
    const isSamePage = createSamePageCheck();
    const { openVideo } = await import('../video/video-detail.modal');
    if (isSamePage()) await openVideo(this.modalCtrl, video);
  }

  toProjects(): void {
    openPage(this.navCtrl, '/discovery-list');
  }

  /**
   * Claims today's points for the daily sign-in, whichever day was tapped. Then shows the result and reloads the page's
   * sections, or only the calendar after a refusal or a lost response. Visitors are only asked to sign in.
   */
  earnPoints(): void {
    const { customerId } = this.clientInfo;
    AppTracker.uploadTrackInfo({ customerId, position: TrackPosition.AppSingIn, type: TrackType.Click });
    const today = this.week.value?.toDay;
    if (today == null) return;
    // after the login the page reloads, and the customer can tap again
    if (!this.clientInfo.isLogin()) return this.checkLogin(() => undefined);
    // the page may have been loaded yesterday
    const request = this.customerRest.getAppSignInInfo().pipe(
      markErrorsUnsent(),
      switchMap(({ toDay = today }) => this.customerRest.appSingIn(toDay)),
    );
    this.dailySignIn.run(request, {
      loading: this.loading,
      onSuccess: ({ data }) => this.onDaySignedIn(data),
      onRefused: ({ state }) => {
        const isAlreadySignedIn = state === ResponseState.AlreadySignedIn;
        void this.toasts.show(isAlreadySignedIn ? 'You have signed in today' : 'System error!');
        // the customer may have signed in on another phone
        this.week.load('invalidated');
      },
      onUnknownOutcome: () => this.week.load('invalidated'),
    });
  }

  /** Opens the sheet with the tasks that earn points. Visitors only get the login. */
  toMorePoints(): void {
    if (!this.clientInfo.isLogin()) return this.checkLogin(() => undefined);
    const isSamePage = createSamePageCheck();
    const statusRequest = withLoadingIndicator(this.loading, this.indexRest.getPointTask());
    this.submitGuard.exhaust(statusRequest).subscribe({
      next: (response) => isSamePage() && void this.openPointsModal(response?.data),
      // a toast reports the error
      error: () => undefined,
    });
  }

  private refreshUnlessLoading(): void {
    if (!this.week.loading) this.loadAll('refresh');
  }

  /**
   * Opens the sheet with the tasks that earn points, and publishes their status as an event. If the customer chooses to share
   * a project, scrolls to the projects.
   */
  private async openPointsModal(pointTask?: PointTaskStatus): Promise<void> {
    this.clientInfo.zvEvent.call(AppEvent.Point_Task, pointTask);
    if (!(await openPointTasks(this.modalCtrl, pointTask))) return;
    // the closed sheet returns the focus to its button, which scrolls the page, so wait for that
    document.addEventListener('ionModalDidDismiss', () => setTimeout(() => this.scrollTo(1)), { once: true });
  }

  /** Shows the points for the daily sign-in or, if they are unknown, only that it was made. Then reloads all sections. */
  private onDaySignedIn(points?: number): void {
    if (points) void this.toasts.show('Sign in successfully Get {0} points', points);
    else void this.toasts.show('You have signed in today');
    this.loadAll('invalidated');
  }

  /** Scrolls to the section `discovery` when the content has its final position. */
  private scrollToTargetModule(): void {
    setTimeout(() => this.scrollTo(this.discovery), SECTION_LAYOUT_MS);
  }

  private scrollTo(section: number): void {
    this.page.querySelector(`#${SECTION_IDS[section]}`)?.scrollIntoView({ behavior: 'smooth' });
  }
}

export const DiscoveryModule: Routes = [{ path: '', component: DiscoveryPage }];

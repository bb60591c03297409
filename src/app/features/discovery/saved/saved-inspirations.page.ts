import { Component, inject, OnInit, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map } from 'rxjs';
import { emptyResponseError, rejectEmpty } from '../../../core/http/http-error';
import { SavedInspiration, SavedInspirationList } from '../../../core/records/discovery';
import { isRefusal } from '../../../core/response-state';
import { IndexRest } from '../../../core/rest/index-rest';
import { AppEvent } from '../../../core/session/event-bus';
import { openPage } from '../../../core/util/open-page';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { BasePage } from '../../../shared/base/base-page';
import { BatchAddToCart } from '../../../shared/cart/batch-add-to-cart';
import { ConfirmAlertHelper } from '../../../shared/confirm/confirm-alert-helper';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { Mutation } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { isRenderableOrUnsold } from '../../../shared/product-cards';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { ProductCardComponent } from '../../catalogue/shared/product-card.component';
import { RowSkeletonComponent } from '../../catalogue/shared/row-skeleton.component';
import { AddToWishlistDirective } from '../../wish-lists/shared/add-to-wishlist.directive';
import { updateHearts } from '../shared/save-heart.component';

/** Kind of a saved inspiration. The value is also the number of its section in the discovery tab. */
enum InspirationKind {
  Projects = 1,
  Videos = 2,
}

/** Time until the discovery tab can scroll to a section. */
const DISCOVERY_TAB_READY_MS = 300;

@Component({
  selector: 'app-saved-inspirations',
  imports: [
    ...PAGE_IMPORTS,
    AddToWishlistDirective,
    LazyImageDirective,
    ListFootComponent,
    ProductCardComponent,
    RowSkeletonComponent,
  ],
  templateUrl: './saved-inspirations.page.html',
  styleUrl: './saved-inspirations.page.css',
})
export class SavedInspirationsPage extends BasePage implements OnInit {
  readonly kinds = [
    { type: InspirationKind.Projects, name: 'Projects' },
    { type: InspirationKind.Videos, name: 'Videos' },
  ];
  readonly pager = new ListPager<SavedInspiration, { type: InspirationKind }>(
    (page, { type }) =>
      (type === InspirationKind.Videos ? this.rest.findVideoFavorite(page) : this.rest.inspirationProjects(page)).pipe(
        rejectEmpty(),
        map((response) => readSavedPage(response, page)),
      ),
    ({ inspirProject, videoVo }) => (inspirProject ?? videoVo)?.id,
    {
      type:
        Number(inject(ActivatedRoute).snapshot.queryParamMap.get('type')) === 2
          ? InspirationKind.Videos
          : InspirationKind.Projects,
    },
  );
  readonly actions = inject(ProductActions);

  private readonly rest = inject(IndexRest);
  private readonly alerts = inject(AlertController);
  private readonly loading = inject(LoadingController);
  private readonly batchAddToCart = new BatchAddToCart();
  private readonly removing = new Mutation();

  @ViewChild(IonContent) private readonly content!: IonContent;

  constructor() {
    super();
    this.onSessionChange(() => this.pager.reload('session-changed'));
  }

  ngOnInit(): void {
    this.pager.next();
  }

  /** Loads the projects or the videos and scrolls to the top, unless they are already shown. */
  switchTab(type: InspirationKind): void {
    if (type === this.pager.query.type) return;
    this.pager.updateQuery({ type });
    void this.content.scrollToTop(500);
  }

  /** Returns the products to show. Despite its name, `allDisplay` hides those of a project. */
  visibleProducts({ inspirProject, vos: products = [], allDisplay }: SavedInspiration) {
    return inspirProject && allDisplay ? [] : products;
  }

  productIdsOf({ vos: products = [] }: SavedInspiration): number[] {
    return products.map(({ base }) => base.id);
  }

  /** Opens the page of the project or the sheet of the video. */
  async open({ inspirProject, videoVo }: SavedInspiration): Promise<void> {
    if (inspirProject) {
      const { id, proNameLocal } = inspirProject;
      return openPage(this.navCtrl, '/discovery-info', { projectId: id, projectName: proNameLocal });
    }
    const isSamePage = createSamePageCheck();
    const { openVideo } = await import('../video/video-detail.modal');
    if (isSamePage()) await openVideo(this.modalCtrl, videoVo!);
  }

  /**
   * Adds the minimum quantity of each product to the cart, except products no longer sold, and shows the result. Visitors
   * only get the login.
   */
  addAllToCart({ vos: products = [] }: SavedInspiration): void {
    if (!this.clientInfo.isLogin()) return this.checkLogin(() => undefined);
    const forSale = products.filter(({ base }) => base.display !== false);
    this.batchAddToCart.add(forSale.map((product) => ({ product, qty: product.minOrder || 1 })));
  }

  /**
   * After a confirmation, removes the project or video from the saved inspirations, empties its hearts on all pages, and
   * scrolls to the top.
   */
  handleDelete(entry: SavedInspiration): void {
    const { inspirProject: project, videoVo: video } = entry;
    const request = project ? this.rest.removeInspirationLike(project.id) : this.rest.removeFavoriteVideo(video!.id);
    const { likeCount } = project ?? video!;
    const onDeleted = () => {
      updateHearts({ project, video }, false, likeCount && likeCount - 1);
      void this.content.scrollToTop(500);
    };
    const deleteInspiration = () =>
      this.removing.run(request, {
        ...this.pager.deletionOptions((saved) => isSame(saved, entry), onDeleted),
        loading: this.loading,
        isSuccess: (response) => response?.state === 0,
      });
    void ConfirmAlertHelper.deleteAlt(this.alerts, deleteInspiration, 'Remove this inspiration?'.zvtranslate());
  }

  /** Opens the discovery tab and scrolls to its projects or videos, whichever are shown here. */
  async goToDiscovery(): Promise<void> {
    const section = this.pager.query.type;
    await this.navCtrl.navigateForward('/tabs/discovery', { queryParams: { discovery: section } });
    setTimeout(() => this.clientInfo.zvEvent.call(AppEvent.Discovery_ScrollTo, section), DISCOVERY_TAB_READY_MS);
  }
}

/** Whether both entries are the same project or the same video. */
const isSame = ({ inspirProject, videoVo }: SavedInspiration, other: SavedInspiration): boolean =>
  other.inspirProject ? inspirProject?.id === other.inspirProject.id : videoVo?.id === other.videoVo?.id;

/** Reads a list page from the response. Throws an error if `state` is a known refusal. Other codes may mean an empty list. */
function readSavedPage({ state, data, page }: SavedInspirationList, pageNumber: number) {
  if (state !== 0 && isRefusal(state)) throw emptyResponseError();
  const rows = data
    ?.filter(({ inspirProject, videoVo }) => inspirProject ?? videoVo)
    .map((saved) => ({ ...saved, vos: saved.vos?.filter(isRenderableOrUnsold) }));
  return readPage.fromRowCount(rows, pageNumber, page?.pageSize ?? 0, page?.totalRowCount ?? 0);
}

/** Routes of the page. */
export const SavedInspirationsPageModule: Routes = [{ path: '', component: SavedInspirationsPage }];

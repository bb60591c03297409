import { Component, inject, OnInit, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map } from 'rxjs';
import { emptyAnswer, filled } from '../../../core/http/http-error';
import { SavedInspiration, SavedInspirationList } from '../../../core/records/discovery';
import { isRefusal } from '../../../core/response-state';
import { IndexRest } from '../../../core/rest/index-rest';
import { say } from '../../../core/say';
import { AppEvent } from '../../../core/session/event-bus';
import { fromHere } from '../../../core/util/from-here';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { BatchToCart } from '../../../shared/cart/batch-to-cart';
import { Change, whenDone } from '../../../shared/change';
import { ConfirmAlertHelper } from '../../../shared/confirm/confirm-alert-helper';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { PAGE } from '../../../shared/page';
import { wholeOnes } from '../../../shared/product-cards';
import { ProductActions } from '../../catalogue/pieces/product-actions.service';
import { RowBonesComponent } from '../../catalogue/pieces/row-bones.component';
import { AddToWishlistDirective } from '../../wish-lists/pieces/add-to-wishlist.directive';
import { InspirationLookup } from '../pieces/inspiration-lookup.service';
import { givenUp$, tellHearts } from '../pieces/save-heart.component';
import { SavedProductComponent } from './saved-product.component';

/** Also the number of the discovery tab's section that has more of the kind. */
enum Kind {
  Projects = 1,
  Videos = 2,
}

/** Milliseconds until the discovery tab can show one of its sections. */
const ARRIVING = 300;

/** What the customer has saved in the discovery tab, with the goods it takes. */
@Component({
  selector: 'app-saved-inspirations',
  imports: [
    ...PAGE,
    AddToWishlistDirective,
    LazyImageDirective,
    ListFootComponent,
    RowBonesComponent,
    SavedProductComponent,
  ],
  templateUrl: './saved-inspirations.page.html',
  styleUrl: './saved-inspirations.page.css',
})
export class SavedInspirationsPage extends BasePage implements OnInit {
  readonly kinds = [
    { type: Kind.Projects, name: 'Projects' },
    { type: Kind.Videos, name: 'Videos' },
  ];
  readonly pager = new SavedPager(
    (page, { type }) =>
      (type === Kind.Videos ? this.rest.findVideoFavorite(page) : this.rest.inspirationProjects(page)).pipe(
        filled(),
        map((answer) => read(answer, page)),
      ),
    // a link names it as text
    { type: Number(inject(ActivatedRoute).snapshot.queryParamMap.get('type')) === 2 ? Kind.Videos : Kind.Projects },
  );
  readonly actions = inject(ProductActions);

  private readonly rest = inject(IndexRest);
  private readonly lookup = inject(InspirationLookup);
  private readonly alerts = inject(AlertController);
  private readonly cover = inject(LoadingController);
  private readonly batch = new BatchToCart();
  private readonly removing = new Change();

  @ViewChild(IonContent) private readonly content!: IonContent;

  constructor() {
    super();
    this.followAsker(() => this.pager.restart('somebody else'));
    givenUp$.pipe(takeUntilDestroyed()).subscribe(({ project, video }) => {
      const isGone = ({ inspirProject, videoVo }: SavedInspiration) =>
        project ? inspirProject?.id === project.id : videoVo?.id === video?.id;
      this.pager.remove(isGone);
    });
  }

  ngOnInit(): void {
    this.pager.next();
  }

  switchTab(type: Kind): void {
    if (type === this.pager.asked.type) return;
    this.pager.ask({ type });
    void this.content.scrollToTop(500);
  }

  /** A project for which nothing is sold shows no goods; a video does. */
  goodsOf({ inspirProject, vos = [], allDisplay }: SavedInspiration) {
    return inspirProject && allDisplay ? [] : vos;
  }

  idsOf({ vos = [] }: SavedInspiration): number[] {
    return vos.map(({ base }) => base.id);
  }

  async open({ inspirProject, videoVo }: SavedInspiration): Promise<void> {
    if (inspirProject) {
      const { id, proNameLocal } = inspirProject;
      return openPage(this.navCtrl, '/discovery-info', { projectId: id, projectName: proNameLocal });
    }
    const isHere = fromHere();
    const { openVideo } = await import('../video/video-detail.modal');
    if (isHere()) await openVideo(this.modalCtrl, videoVo!);
  }

  addAllToCart({ vos = [] }: SavedInspiration): void {
    if (!this.clientInfo.isLogin()) return this.checkLogin(() => undefined);
    const onSale = vos.filter(({ base }) => base.display !== false);
    this.batch.add(onSale.map((product) => ({ product, qty: product.minOrder || 1 })));
  }

  handleDelete({ inspirProject, videoVo }: SavedInspiration): void {
    const { rest, lookup } = this;
    const [request, saved] = inspirProject
      ? [rest.removeInspirationLike(inspirProject.id), lookup.project(inspirProject.id)]
      : [rest.removeFavoriteVideo(videoVo!.id), lookup.video(videoVo!.id)];
    const { likeCount } = inspirProject ?? videoVo!;
    const done = () => {
      tellHearts({ project: inspirProject, video: videoVo }, false, likeCount && likeCount - 1);
      say('Deleted');
      this.pager.restart('changed');
      void this.content.scrollToTop(500);
    };
    const remove = () =>
      this.removing.run(request, {
        cover: this.cover,
        isDone: (answer) => answer?.state === 0,
        done,
        unclear: () => whenDone(saved.pipe(map((found) => found?.isSaved === false)), done),
      });
    void ConfirmAlertHelper.deleteAlt(this.alerts, remove, 'Remove this inspiration?'.zvtranslate());
  }

  async goToDiscovery(): Promise<void> {
    const section = this.pager.asked.type;
    await this.navCtrl.navigateForward('/tabs/discovery', { queryParams: { discovery: section } });
    setTimeout(() => this.clientInfo.zvEvent.call(AppEvent.Discovery_ScrollTo, section), ARRIVING);
  }
}

class SavedPager extends ListPager<SavedInspiration, { type: Kind }> {
  protected override keyOf({ inspirProject, videoVo }: SavedInspiration): unknown {
    return (inspirProject ?? videoVo)?.id;
  }
}

/** Who has saved nothing gets another state than 0, or none. A refusal is no empty list. */
function read({ state, data, page }: SavedInspirationList, current: number) {
  if (state !== 0 && isRefusal(state)) throw emptyAnswer();
  const known = data
    ?.filter(({ inspirProject, videoVo }) => inspirProject ?? videoVo)
    .map((saved) => ({ ...saved, vos: wholeOnes(saved.vos) }));
  return readPage.ofRows(known, current, page?.pageSize ?? 0, page?.totalRowCount ?? 0);
}

export const SavedInspirationsPageModule: Routes = [{ path: '', component: SavedInspirationsPage }];

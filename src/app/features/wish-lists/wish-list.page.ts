import { Component, inject, ViewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map, takeUntil } from 'rxjs';
import { WishListDir, WishListHomeEntry } from '../../core/records/wish-list';
import { WishListRest } from '../../core/rest/wish-list-rest';
import { openPage } from '../../core/util/open-page';
import { BasePage } from '../../shared/base/base-page';
import { ConfirmAlertHelper } from '../../shared/confirm/confirm-alert-helper';
import { LazyImageDirective } from '../../shared/directives/lazy-image.directive';
import { ListFootComponent } from '../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../shared/list-pager';
import { Mutation } from '../../shared/mutation';
import { PAGE_IMPORTS } from '../../shared/page-imports';
import { ProductSkeletonComponent } from '../catalogue/shared/product-skeleton.component';
import { WishLists } from './shared/wish-lists.service';

@Component({
  selector: 'app-wish-list',
  imports: [
    ...PAGE_IMPORTS,
    IonRefresher,
    IonRefresherContent,
    LazyImageDirective,
    ListFootComponent,
    ProductSkeletonComponent,
  ],
  templateUrl: './wish-list.page.html',
  styleUrl: './wish-list.page.css',
})
export class WishListPage extends BasePage {
  isEdit = false;
  readonly pager = new ListPager<WishListHomeEntry>(
    (page) => this.wishListRest.wishListDirHome(this.clientInfo.customerId, page).pipe(map(readPage.fromPageData)),
    ({ wishListDir }) => wishListDir.id,
  );

  @ViewChild(IonContent) private readonly content!: IonContent;
  private readonly wishListRest = inject(WishListRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly loading = inject(LoadingController);
  private readonly lists = inject(WishLists);
  private readonly deleting = new Mutation();

  constructor() {
    super();
    this.onSessionChange(() => this.pager.reload('session-changed'));
    this.lists.changes$.pipe(takeUntil(this.destroy$)).subscribe(() => this.pager.markOutdated());
  }

  ionViewWillEnter(): void {
    this.pager.reload('refresh');
  }

  /** Switches the edit mode, and scrolls to the top. When switched off, reloads the lists. */
  setEditMode(isEdit: boolean): void {
    this.isEdit = isEdit;
    if (!isEdit) this.pager.reload('refresh');
    void this.content.scrollToTop(500);
  }

  openOrEditList({ id, name, description, isPublic }: WishListDir): void {
    if (this.isEdit) this.openForm({ id, dirName: name, description, isPublic: String(!!isPublic) });
    else openPage(this.navCtrl, 'wish-list-product', { id, dirName: name });
  }

  createNewWishListDir(): void {
    this.openForm({ id: 0 });
  }

  /** `id` is 0 for a new list. */
  private openForm(list: Record<string, string | number | undefined>): void {
    this.pager.markOutdated();
    openPage(this.navCtrl, 'wish-list-dir', list);
  }

  /** Deletes the list, after a confirmation. */
  delWishListDir({ id }: WishListDir): void {
    const message = 'Do you confirm to delete this wish list?'.zvtranslate();
    const onDeleted = () => this.lists.changes$.next({ dirIds: [id] });
    const options = {
      loading: this.loading,
      ...this.pager.deletionOptions(({ wishListDir }) => wishListDir.id === id, onDeleted),
    };
    void ConfirmAlertHelper.deleteAlt(
      this.alertCtrl,
      () => this.deleting.run(this.wishListRest.delWishListDir(this.clientInfo.customerId, id), options),
      message,
    );
  }
}

/** Routes of the page. */
export const WishListPageModule: Routes = [
  { path: '', component: WishListPage },
  { path: 'wish-list-dir', loadChildren: () => import('./wish-list-dir.page').then((m) => m.WishListDirPageModule) },
  {
    path: 'wish-list-product',
    loadChildren: () => import('./wish-list-product.page').then((m) => m.WishListProductPageModule),
  },
];

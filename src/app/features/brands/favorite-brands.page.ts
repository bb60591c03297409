import { Component, inject, ViewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { map, tap } from 'rxjs';
import { ProductRest } from '../../core/rest/product-rest';
import { BasePage } from '../../shared/base/base-page';
import { ConfirmAlertHelper } from '../../shared/confirm/confirm-alert-helper';
import { ZvHeaderComponent } from '../../shared/header/zv-header.component';
import { ListFootComponent } from '../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../shared/list-pager';
import { Mutation, wasNotRefused } from '../../shared/mutation';
import { PAGE_IMPORTS } from '../../shared/page-imports';
import { RowCheckboxComponent, SelectionFootComponent } from '../../shared/ticks/row-checkbox.component';
import { RowSelection } from '../../shared/ticks/row-selection';
import { FavouriteSuppliers } from '../catalogue/shared/favourite-suppliers.service';
import { ProductActions } from '../catalogue/shared/product-actions.service';
import { SupplierComponent } from './shared/supplier.component';
import { SupplierSkeletonComponent } from './shared/supplier-skeleton.component';

/** The customer's favourite suppliers, also called brands. */
@Component({
  selector: 'app-favorite-brands',
  imports: [
    ...PAGE_IMPORTS,
    ListFootComponent,
    SupplierSkeletonComponent,
    SupplierComponent,
    RowCheckboxComponent,
    SelectionFootComponent,
  ],
  templateUrl: './favorite-brands.page.html',
  styleUrl: './favorite-brands.page.css',
})
export class FavoriteBrandsPage extends BasePage {
  isEdit = false;
  readonly pager = new ListPager(
    (page) => {
      this.loadedRevision = this.favourites.revision;
      return this.productRest.getBrandsFavorite(page).pipe(
        map(readPage.fromPageData),
        tap(({ rows }) => this.favourites.markAdded(rows)),
      );
    },
    ({ supplierId }) => supplierId,
  );
  readonly selection = new RowSelection(this.pager);
  readonly actions = inject(ProductActions);

  private readonly productRest = inject(ProductRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly favourites = inject(FavouriteSuppliers);
  private readonly deleting = new Mutation();
  /** Revision of `favourites` when the list was last requested. */
  private loadedRevision = 0;

  @ViewChild(IonContent) private readonly content!: IonContent;
  @ViewChild(ZvHeaderComponent) private readonly header!: ZvHeaderComponent;

  constructor() {
    super();
    this.onSessionChange(() => this.pager.reload('session-changed'));
    this.pager.next();
  }

  ionViewWillEnter(): void {
    if (this.loadedRevision !== this.favourites.revision) this.pager.reload('invalidated');
  }

  /** Starts or ends the edit mode. Clears the selection, and scrolls to the top. */
  setEditMode(isEdit: boolean): void {
    this.isEdit = this.header.showConfirm = isEdit;
    this.selection.clear();
    void this.content.scrollToTop(500);
  }

  toRanking(): void {
    void this.navCtrl.navigateForward('brand-list');
  }

  /** Removes the selected favourites after a confirmation, and ends the edit mode. Without a selection, shows a message. */
  deleteFavoriteBrand(): void {
    const ids = this.selection.selectedRows.map(({ supplierId }) => supplierId);
    if (!ids.length) return void this.toasts.show('Please select suppliers');
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () =>
      this.deleting.run(this.productRest.deleteBrandsFavorite(ids), {
        isSuccess: wasNotRefused,
        ...this.pager.deletionOptions(
          ({ supplierId }) => ids.includes(supplierId),
          () => {
            this.favourites.markRemoved(ids);
            this.setEditMode(false);
          },
        ),
      }),
    );
  }
}

/** Routes of the page. */
export const FavoriteBrandsPageModule: Routes = [{ path: '', component: FavoriteBrandsPage }];

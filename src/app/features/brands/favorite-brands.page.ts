import { Component, inject, ViewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonContent } from '@ionic/angular/ion-content';
import { map, tap } from 'rxjs';
import { ProductRest } from '../../core/rest/product-rest';
import { BasePage } from '../../shared/base/base-page';
import { Change, wasNotRefused } from '../../shared/change';
import { ConfirmAlertHelper } from '../../shared/confirm/confirm-alert-helper';
import { ZvHeaderComponent } from '../../shared/header/zv-header.component';
import { ListFootComponent } from '../../shared/list-foot/list-foot.component';
import { readPage } from '../../shared/list-pager';
import { PAGE } from '../../shared/page';
import { TickComponent, TicksFootComponent } from '../../shared/ticks/tick.component';
import { Ticks } from '../../shared/ticks/ticks';
import { FavouriteSuppliers } from '../catalogue/pieces/favourite-suppliers.service';
import { ProductActions } from '../catalogue/pieces/product-actions.service';
import { SupplierComponent } from './pieces/supplier.component';
import { SupplierBonesComponent } from './pieces/supplier-bones.component';
import { SupplierPager } from './pieces/supplier-pager';

/** The suppliers that the customer keeps. In edit mode they are taken off the list. */
@Component({
  selector: 'app-favorite-brands',
  imports: [...PAGE, ListFootComponent, SupplierBonesComponent, SupplierComponent, TickComponent, TicksFootComponent],
  templateUrl: './favorite-brands.page.html',
  styleUrl: './favorite-brands.page.css',
})
export class FavoriteBrandsPage extends BasePage {
  isEdit = false;
  readonly pager = new SupplierPager((page) => {
    this.edition = this.favourites.edition;
    return this.productRest.getBrandsFavorite(page).pipe(
      map(readPage.data),
      tap(({ rows }) => this.favourites.learn(rows)),
    );
  });
  readonly ticks = new Ticks(this.pager);
  readonly actions = inject(ProductActions);

  private readonly productRest = inject(ProductRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly favourites = inject(FavouriteSuppliers);
  private readonly deleting = new Change();
  private edition = 0;

  @ViewChild(IonContent) private readonly content!: IonContent;
  @ViewChild(ZvHeaderComponent) private readonly header!: ZvHeaderComponent;

  constructor() {
    super();
    this.followAsker(() => this.pager.restart('somebody else'));
    this.pager.next();
  }

  /** The customer may have been to the ranking for more. */
  ionViewWillEnter(): void {
    if (this.edition !== this.favourites.edition) this.pager.restart('changed');
  }

  turnEdit(isEdit: boolean): void {
    this.isEdit = this.header.showConfirm = isEdit;
    this.ticks.clear();
    void this.content.scrollToTop(500);
  }

  toRanking(): void {
    void this.navCtrl.navigateForward('brand-list');
  }

  deleteFavoriteBrand(): void {
    const ids = this.ticks.rows.map(({ supplierId }) => supplierId);
    if (!ids.length) return void this.toasts.show('Please select suppliers');
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () =>
      this.deleting.run(this.productRest.deleteBrandsFavorite(ids), {
        isDone: wasNotRefused,
        ...this.pager.deletion(
          ({ supplierId }) => ids.includes(supplierId),
          () => {
            this.favourites.forget(ids);
            this.turnEdit(false);
          },
        ),
      }),
    );
  }
}

export const FavoriteBrandsPageModule: Routes = [{ path: '', component: FavoriteBrandsPage }];

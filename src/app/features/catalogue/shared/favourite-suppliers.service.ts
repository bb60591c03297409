import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { SupplierInfo } from '../../../core/records/supplier';
import { ProductRest } from '../../../core/rest/product-rest';
import { AreaType } from '../../../core/search/area-type';
import { SearchCond } from '../../../core/search/search-cond';
import { ClientInfo } from '../../../core/session/client-info';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { ifConfirmed, Mutation, wasNotRefused } from '../../../shared/mutation';

/** The suppliers that the customer keeps. All hearts of a supplier show the same, also on pages that were loaded before. */
@Injectable({ providedIn: 'root' })
export class FavouriteSuppliers {
  /** Counts the changes: a list from before the last one is old. */
  revision = 0;

  private readonly info = ClientInfo.instance;
  private readonly productRest = inject(ProductRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly navCtrl = inject(NavController);
  private readonly injector = inject(Injector);
  /** By supplier: a customer may keep several in a row. */
  private readonly adding = new Map<number, Mutation>();
  /** What customers changed since the app has started, and what their lists said. */
  private readonly changed = new Map<string, boolean>();

  isFavourite({ supplierId, showFavorite }: SupplierInfo): boolean {
    return this.changed.get(this.keyOf(supplierId)) ?? !!showFavorite;
  }

  /** A tap on a heart: a full one leads to the customer's suppliers, an empty one is filled, if need be after a sign-in. */
  onHeartClick(supplier: SupplierInfo): void {
    if (this.isFavourite(supplier)) void this.navCtrl.navigateForward('favorite-brands');
    else if (this.info.isLogin()) this.add(supplier);
    else void openSignIn(this.modalCtrl, { callback: () => this.add(supplier) });
  }

  /** These are on the customer's list, as the shop says. */
  markAdded(suppliers: SupplierInfo[]): void {
    for (const { supplierId } of suppliers) this.changed.set(this.keyOf(supplierId), true);
  }

  /** The shop has taken them off the customer's list. */
  markRemoved(supplierIds: number[]): void {
    for (const id of supplierIds) this.note(id, false);
  }

  private add(supplier: SupplierInfo): void {
    const { supplierId } = supplier;
    const done = () => this.note(supplierId, true);
    const adding = this.adding.get(supplierId) ?? runInInjectionContext(this.injector, () => new Mutation());
    this.adding.set(supplierId, adding);
    adding.run(this.productRest.addToBrandsFavorite(supplierId), {
      isSuccess: wasNotRefused,
      onSuccess: done,
      onUnknownOutcome: () => ifConfirmed(this.isKept(supplierId), done),
      // the sign-in had expired, and the customer is just renewing it
      onNotApplied: () => this.info.isLogin() || this.onHeartClick(supplier),
    });
  }

  /** The supplier's own list of products says so. */
  private isKept(supplierId: number) {
    const own = { areaType: AreaType.BrandsQuorbel, supplierId: [supplierId] };
    return this.productRest
      .list(Object.assign(new SearchCond(), own))
      .pipe(map((list) => !!list?.supplierVo?.showFavorite));
  }

  private note(supplierId: number, isKept: boolean): void {
    this.changed.set(this.keyOf(supplierId), isKept);
    this.revision++;
  }

  private keyOf(supplierId: number): string {
    return `${this.info.customerId} ${supplierId}`;
  }
}

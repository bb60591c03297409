import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../../core/overlay-controllers';
import { SupplierInfo } from '../../../core/records/supplier';
import { ProductRest } from '../../../core/rest/product-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { Mutation, wasNotRefused } from '../../../shared/mutation';

/** The customer's favourite suppliers. Keeps all heart buttons of a supplier in step. */
@Injectable({ providedIn: 'root' })
export class FavouriteSuppliers {
  /** Rises with each change. A list that was loaded at a lower revision is stale. */
  revision = 0;

  private readonly info = ClientInfo.instance;
  private readonly productRest = inject(ProductRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly navCtrl = inject(NavController);
  private readonly injector = inject(Injector);
  /** By supplier id, so that several suppliers can be added at the same time. */
  private readonly addMutations = new Map<number, Mutation>();
  /** Whether a supplier is a favourite, by customer and supplier. Overrides `showFavorite` of the loaded records. */
  private readonly knownStates = new Map<string, boolean>();

  isFavourite({ supplierId, showFavorite }: SupplierInfo): boolean {
    return this.knownStates.get(this.keyOf(supplierId)) ?? !!showFavorite;
  }

  /** Opens the list of favourites if it contains the supplier. Otherwise adds the supplier, after a sign-in if needed. */
  onHeartClick(supplier: SupplierInfo): void {
    if (this.isFavourite(supplier)) void this.navCtrl.navigateForward('favorite-brands');
    else if (this.info.isLogin()) this.addToFavourites(supplier);
    else void openSignIn(this.modalCtrl, { callback: () => this.addToFavourites(supplier) });
  }

  /** Fills the hearts of suppliers that the server lists as favourites. Does not raise `revision`. */
  markAdded(suppliers: SupplierInfo[]): void {
    for (const { supplierId } of suppliers) this.knownStates.set(this.keyOf(supplierId), true);
  }

  /** Empties the hearts of suppliers that the server has removed from the favourites, and raises `revision`. */
  markRemoved(supplierIds: number[]): void {
    for (const id of supplierIds) this.setFavourite(id, false);
  }

  /** Adds the supplier to the customer's favourites and fills its heart, after a new sign-in if the session has expired. */
  private addToFavourites(supplier: SupplierInfo): void {
    const { supplierId } = supplier;
    const mutation = this.addMutations.get(supplierId) ?? runInInjectionContext(this.injector, () => new Mutation());
    this.addMutations.set(supplierId, mutation);
    mutation.run(this.productRest.addToBrandsFavorite(supplierId), {
      isSuccess: wasNotRefused,
      onSuccess: () => this.setFavourite(supplierId, true),
      // the customer can simply tap again
      onUnknownOutcome: () => undefined,
      // asks for a new sign-in
      onNotApplied: () => this.info.isLogin() || this.onHeartClick(supplier),
    });
  }

  private setFavourite(supplierId: number, isFavourite: boolean): void {
    this.knownStates.set(this.keyOf(supplierId), isFavourite);
    this.revision++;
  }

  private keyOf(supplierId: number): string {
    return `${this.info.customerId} ${supplierId}`;
  }
}

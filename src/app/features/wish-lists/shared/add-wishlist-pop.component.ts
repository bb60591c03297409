import { Component, inject, Input, OnInit } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { Observable, tap } from 'rxjs';
import type { ModalController } from '../../../core/overlay-controllers';
import { WishListDir } from '../../../core/records/wish-list';
import { AppSharedModule } from '../../../shared/app-shared';
import { SubmitGuard } from '../../../shared/request-guards';
import { openSheet } from '../../../shared/sheet';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';
import { NewWishListComponent } from './new-wish-list.component';
import { WishHeart } from './wish-heart.service';
import { NewWishList, WishLists } from './wish-lists.service';

export type WishIdName = [number, string];

export interface AddWishlistPopProps {
  /** Wish lists to which the customer can add products. */
  dirs: WishListDir[];
  productIds: number[];
  /** The lists that contain the product. If set, the customer chooses one of them to open. */
  wishIdNames?: WishIdName[];
}

export interface AddWishlistPopResult {
  res: true;
  /** Ids of the lists to which the products were added. */
  selectIds?: number[];
  /** The list to open. */
  wishName?: WishIdName;
}

/** Lets the customer add products to wish lists, or choose a list to open. Returns undefined if they close the sheet. */
export function openAddWishlistPop(
  modals: ModalController,
  props: AddWishlistPopProps,
): Promise<AddWishlistPopResult | undefined> {
  return openSheet(modals, AddWishlistPopComponent, { ...props });
}

@Component({
  selector: 'app-add-wishlist-pop',
  imports: [AppSharedModule, NewWishListComponent],
  templateUrl: './add-wishlist-pop.component.html',
  styleUrl: './add-wishlist-pop.component.css',
})
export class AddWishlistPopComponent implements AddWishlistPopProps, OnInit {
  @Input() dirs: WishListDir[] = [];
  @Input() productIds: number[] = [];
  @Input() wishIdNames: WishIdName[] = [];

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  rows: Pick<WishListDir, 'id' | 'name'>[] = [];
  isMultiple = false;
  /** Ids of the selected lists. At most one, unless `isMultiple` is set. */
  selectIds: number[] = [];

  private readonly lists = inject(WishLists);
  private readonly hearts = inject(WishHeart);
  private readonly loading = inject(LoadingController);
  private readonly submitGuard = new SubmitGuard();

  readonly create = (name: string): Observable<NewWishList> =>
    this.lists.create(this.productIds, name).pipe(tap((created) => this.onCreated(created)));

  /** Whether the customer adds products. Otherwise, they choose a list to open. */
  get isAdding(): boolean {
    return !this.wishIdNames.length;
  }

  /** Shows the lists. To add products, selects the server's default, if any; to open a list, selects the first one. */
  ngOnInit(): void {
    this.rows = this.isAdding ? this.dirs : this.wishIdNames.map(([id, name]) => ({ id, name }));
    const preselected = this.isAdding ? this.dirs.find(({ check }) => check) : this.rows[0];
    this.selectIds = preselected ? [preselected.id] : [];
  }

  /**
   * Selects the list. In multiple choice, a second tap deselects it. If the customer chooses a list to open, closes the sheet
   * and returns the list.
   */
  onListTap({ id, name }: Pick<WishListDir, 'id' | 'name'>): void {
    if (!this.isAdding) this.close({ res: true, wishName: [id, name] });
    else if (!this.isMultiple) this.selectIds = [id];
    else if (this.selectIds.includes(id)) this.selectIds = this.selectIds.filter((other) => other !== id);
    else this.selectIds = [...this.selectIds, id];
  }

  /** Switches multiple choice on or off. When switched off, only the first selected list stays selected. */
  switchMode(): void {
    this.isMultiple = !this.isMultiple;
    if (!this.isMultiple) this.selectIds = this.selectIds.slice(0, 1);
  }

  /** Adds the products to the selected lists. After a success, closes the sheet. */
  addNow(): void {
    const { selectIds } = this;
    const request = withLoadingIndicator(this.loading, this.lists.add(this.productIds, selectIds));
    this.submitGuard.exhaust(request).subscribe(() => this.close({ res: true, selectIds }));
  }

  /** Fills the hearts of the products, which are on the new list already. If its id is known, shows and selects the list. */
  private onCreated({ dirId, dirName }: NewWishList): void {
    this.hearts.markAdded(this.productIds);
    if (dirId == null) return;
    this.rows = [{ id: dirId, name: dirName }, ...this.rows];
    this.selectIds = this.isMultiple ? [...this.selectIds, dirId] : [dirId];
  }

  private close(result: AddWishlistPopResult): void {
    void this.modal.dismiss(result);
  }
}

import type { CustomerImage, ProductQuestion } from '../../src/app/core/records/product-detail';
import type { WishListDir } from '../../src/app/core/records/wish-list';
import { dateIn } from '../dates';
import { productByPicture, products } from './products';

/** A wish list with its products, last added first. */
export interface WishList extends WishListDir {
  productIds: number[];
}

/** A product in the browsing history, with the last day it was viewed. */
export interface ProductView {
  productId: number;
  day: string;
}

const MAX_VIEWS = 60;

/** Wish lists, history and other saved data of a customer or visitor. Lists contain product ids, last added first. */
export class SavedItems {
  wishLists: WishList[] = [];
  wishListBin: number[] = [];
  cartBin: number[] = [];
  viewed: ProductView[] = [];
  readonly stockNotices = new Set<number>();
  readonly favouriteSuppliers = new Set<number>();
  readonly likedPhotos = new Set<number>();
  readonly questions: (ProductQuestion & { productId: number })[] = [];
  /** Photos that the customer has uploaded for a product. */
  readonly ownPhotos: (CustomerImage & { productId: number })[] = [];

  constructor(private readonly newId: () => number) {
    this.createList('My Wish List')!.isDefault = true;
  }

  /** Adds products to the browsing history. Each product is listed once, with the last day. */
  addViews(views: ProductView[]): void {
    const latest = new Map<number, ProductView>();
    for (const view of [...views, ...this.viewed].sort((a, b) => b.day.localeCompare(a.day)))
      if (!latest.has(view.productId)) latest.set(view.productId, view);
    this.viewed = [...latest.values()].slice(0, MAX_VIEWS);
  }

  /** Creates a wish list. Returns undefined if the name exists. */
  createList(name: string, description?: string, isPublic = true): WishList | undefined {
    if (this.isNameTaken(name)) return undefined;
    const list = { id: this.newId(), name, description, isPublic, productIds: [] };
    this.wishLists.push(list);
    return list;
  }

  isNameTaken(name: string, by?: WishList): boolean {
    return this.wishLists.some((list) => list !== by && list.name.toLowerCase() === name.trim().toLowerCase());
  }

  listById(id: number | string | undefined): WishList | undefined {
    return this.wishLists.find((list) => list.id === Number(id));
  }

  /** Returns the wish lists that contain the product. */
  listsWith(productId: number): WishList[] {
    return this.wishLists.filter(({ productIds }) => productIds.includes(productId));
  }
}

/** Adds ids at the start of a list. Moves those that it already contains. */
export const moveToFront = (added: number[], ids: number[]) => [...new Set([...added, ...ids])];

export const without = (removed: number[], ids: number[]) => ids.filter((id) => !removed.includes(id));

/** Saved data of all customers and visitors. */
export class SavedItemsStore {
  private readonly byOwner = new Map<number, SavedItems>();
  private lastListId = 7000;
  /** Uploaded photos as Base64, by key. */
  readonly uploadedPhotos = new Map<string, string>();

  constructor() {
    fillSavedItems(this.of(1001));
  }

  /** Returns the saved data of a customer or visitor. Creates it if necessary. */
  of(owner: number | undefined): SavedItems {
    if (owner === undefined) return new SavedItems(() => 0);
    const savedItems = this.byOwner.get(owner) ?? new SavedItems(() => ++this.lastListId);
    this.byOwner.set(owner, savedItems);
    return savedItems;
  }
}

/** Fills the saved data of the test customer Mara Lind. */
function fillSavedItems(savedItems: SavedItems): void {
  const ids = (...files: string[]) => files.map((file) => productByPicture(`${file}.webp`).id);
  const unavailable = [
    products.find(({ discontinued }) => discontinued)!.id,
    products.find(({ imitation }) => imitation)!.id,
  ];
  const [first] = savedItems.wishLists;
  first.productIds = [...ids('glass-round-rose', 'enamel-cherry', 'tool-round'), ...unavailable];
  savedItems.createList('Summer bracelets', 'Everything for the market in July')!.productIds = ids(
    'gem-turquoise',
    'cowrie',
    'elastic-clear',
    'charm-turtle',
    'seed-tubes-ocean-set',
    'wood-round-natural',
    'glass-round-rose',
  );
  savedItems.createList('Gifts for Ana', undefined, false)!.productIds = ids('made-rose-moon-bracelet');
  savedItems.wishListBin = ids('ribbon-blush', 'letter-cubes');
  savedItems.cartBin = [...ids('jump-rings-gold', 'craft-wire-copper', 'hoops-gold'), ...unavailable];
  for (const id of [502, 507, 505]) savedItems.favouriteSuppliers.add(id);
  const soldOut = products.filter(({ stock, discontinued }) => !stock && !discontinued).slice(0, 3);
  for (const id of [...soldOut.map((each) => each.id), ...unavailable, ...ids('gem-rhodonite', 'jump-rings-gold')])
    savedItems.stockNotices.add(id);
  const seen = ids('gem-lapis-lazuli', 'lobster-gold', 'crystal-briolette-crystal-ab', 'glass-drop-ruby', 'bead-mat');
  const earlier = products.filter(({ rank, sold }) => rank < 1 && sold % 6 === 0).map(({ id }) => id);
  // three products on each day before today
  savedItems.addViews(
    [...seen, unavailable[0], ...earlier]
      .slice(0, 30)
      .map((productId, i) => ({ productId, day: dateIn(-1 - Math.floor(i / 3)) })),
  );
}

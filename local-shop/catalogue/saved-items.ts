import type { CustomerImage, ProductQuestion } from '../../src/app/core/records/product-detail';
import type { WishListDir } from '../../src/app/core/records/wish-list';
import { dateIn } from '../dates';
import { productByPicture, products } from './products';

/** A wish list with its products, the last one added first. */
export interface WishList extends WishListDir {
  productIds: number[];
}

/** A product that somebody has looked at, and the last day of that. */
export interface ProductView {
  productId: number;
  day: string;
}

/** So many looks are remembered. */
const MAX_VIEWS = 60;

/** What one customer or visitor keeps in the shop, by product id, the last one first. */
export class SavedItems {
  wishLists: WishList[] = [];
  wishListBin: number[] = [];
  cartBin: number[] = [];
  viewed: ProductView[] = [];
  readonly stockNotices = new Set<number>();
  readonly favouriteSuppliers = new Set<number>();
  readonly likedPhotos = new Set<number>();
  /** Asked by the customer, by product id. */
  readonly questions: (ProductQuestion & { productId: number })[] = [];
  /** What the customer has shown of things made with a product. */
  readonly ownPhotos: (CustomerImage & { productId: number })[] = [];

  constructor(private readonly newId: () => number) {
    this.createList('My Wish List')!.isDefault = true;
  }

  /** Each product stands once in the history: on the last day that it was looked at. */
  addViews(looks: ProductView[]): void {
    const latest = new Map<number, ProductView>();
    for (const look of [...looks, ...this.viewed].sort((a, b) => b.day.localeCompare(a.day)))
      if (!latest.has(look.productId)) latest.set(look.productId, look);
    this.viewed = [...latest.values()].slice(0, MAX_VIEWS);
  }

  /** Undefined when a list of that name exists. */
  createList(name: string, description?: string, isPublic = true): WishList | undefined {
    if (this.isNameTaken(name)) return undefined;
    const listById = { id: this.newId(), name, description, isPublic, productIds: [] };
    this.wishLists.push(listById);
    return listById;
  }

  isNameTaken(name: string, by?: WishList): boolean {
    return this.wishLists.some((list) => list !== by && list.name.toLowerCase() === name.trim().toLowerCase());
  }

  list(id: number | string | undefined): WishList | undefined {
    return this.wishLists.find((list) => list.id === Number(id));
  }

  listsWith(productId: number): WishList[] {
    return this.wishLists.filter(({ productIds }) => productIds.includes(productId));
  }
}

/** Puts products on top of a list; one that it holds already moves up. */
export const moveToFront = (added: number[], ids: number[]) => [...new Set([...added, ...ids])];

export const without = (removed: number[], ids: number[]) => ids.filter((id) => !removed.includes(id));

/** The shelves of all customers and visitors. */
export class SavedItemsStore {
  private readonly byOwner = new Map<number, SavedItems>();
  private lastListId = 7000;
  /** Photos that were uploaded for a search, as Base64 by key. */
  readonly uploadedPhotos = new Map<string, string>();

  constructor() {
    fillSavedItems(this.of(1001));
  }

  of(owner: number | undefined): SavedItems {
    if (owner === undefined) return new SavedItems(() => 0);
    const shelf = this.byOwner.get(owner) ?? new SavedItems(() => ++this.lastListId);
    this.byOwner.set(owner, shelf);
    return shelf;
  }
}

/** The test customer has been here before. */
function fillSavedItems(shelf: SavedItems): void {
  const ids = (...files: string[]) => files.map((file) => productByPicture(`${file}.webp`).id);
  const unavailable = [
    products.find(({ discontinued }) => discontinued)!.id,
    products.find(({ imitation }) => imitation)!.id,
  ];
  const [first] = shelf.wishLists;
  first.productIds = [...ids('glass-round-rose', 'enamel-cherry', 'tool-round'), ...unavailable];
  shelf.createList('Summer bracelets', 'Everything for the market in July')!.productIds = ids(
    'gem-turquoise',
    'cowrie',
    'elastic-clear',
    'charm-turtle',
    'seed-tubes-ocean-set',
    'wood-round-natural',
    'glass-round-rose',
  );
  shelf.createList('Gifts for Ana', undefined, false)!.productIds = ids('made-rose-moon-bracelet');
  shelf.wishListBin = ids('ribbon-blush', 'letter-cubes');
  shelf.cartBin = [...ids('jump-rings-gold', 'craft-wire-copper', 'hoops-gold'), ...unavailable];
  for (const id of [502, 507, 505]) shelf.favouriteSuppliers.add(id);
  const soldOut = products.filter(({ stock, discontinued }) => !stock && !discontinued).slice(0, 3);
  for (const id of [...soldOut.map((each) => each.id), ...unavailable, ...ids('gem-rhodonite', 'jump-rings-gold')])
    shelf.stockNotices.add(id);
  const seen = ids('gem-lapis-lazuli', 'lobster-gold', 'crystal-briolette-crystal-ab', 'glass-drop-ruby', 'bead-mat');
  const earlier = products.filter(({ rank, sold }) => rank < 1 && sold % 6 === 0).map(({ id }) => id);
  // three on each day before today
  shelf.addViews(
    [...seen, unavailable[0], ...earlier]
      .slice(0, 30)
      .map((productId, i) => ({ productId, day: dateIn(-1 - Math.floor(i / 3)) })),
  );
}

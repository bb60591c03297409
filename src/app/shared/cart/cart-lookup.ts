import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, Observable } from 'rxjs';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';

/** A product's line in the cart. */
interface FoundLine {
  id: number;
  qty: number;
  /** Lines in the whole cart. */
  cartCount: number;
}

/** All that the shop has in the cart. */
export interface CartContents {
  /** By product. */
  lines: Map<number, Pick<FoundLine, 'id' | 'qty'>>;
  /** Lines in the whole cart. */
  cartCount: number;
}

/** Looks into the cart as the shop has it. */
@Injectable({ providedIn: 'root' })
export class CartLookup {
  private readonly info = ClientInfo.instance;
  private readonly cartRest = inject(ShoppingCartRest);

  async findLine(productId: number): Promise<FoundLine | undefined> {
    for (let page = 1; ; page++) {
      const { zvPageData, totalQty } = await firstValueFrom(this.lines(page));
      const line = zvPageData?.datas?.find(({ base }) => base?.id === productId);
      if (line) return { id: line.id, qty: line.qty, cartCount: totalQty };
      if (!zvPageData?.datas?.length || page * zvPageData.size >= zvPageData.total) return undefined;
    }
  }

  async loadContents(): Promise<CartContents> {
    const lines: CartContents['lines'] = new Map();
    for (let page = 1; ; page++) {
      const { zvPageData, totalQty } = await firstValueFrom(this.lines(page));
      for (const { base, id, qty } of zvPageData?.datas ?? []) if (base) lines.set(base.id, { id, qty });
      if (!zvPageData?.datas?.length || page * zvPageData.size >= zvPageData.total)
        return { lines, cartCount: totalQty };
    }
  }

  /** How many packages are in it. */
  countPackages(): Observable<number> {
    return this.cartRest.getCartInfo(this.whole).pipe(map(({ totalItems = 0 }) => totalItems));
  }

  private lines(page: number) {
    return this.cartRest.getCartProduct({ page, selectedPage: 1, ...this.whole });
  }

  private get whole() {
    const { currencyId, checkedItemIds: checkedCartIds } = this.info;
    return { customerId: this.info.getCartCustomerId(), currencyId, checkedCartIds, strProductType: 'All' };
  }
}

import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, Observable } from 'rxjs';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';

interface FoundLine {
  id: number;
  qty: number;
  /** Number of lines in the whole cart. */
  cartCount: number;
}

export interface CartContents {
  /** Cart lines by the id of their product. */
  lines: Map<number, Pick<FoundLine, 'id' | 'qty'>>;
  cartCount: number;
}

@Injectable({ providedIn: 'root' })
export class CartLookup {
  private readonly info = ClientInfo.instance;
  private readonly cartRest = inject(ShoppingCartRest);

  /** Returns the cart line of a product, or undefined if it is not in the cart. Rejects after an error. */
  async loadLine(productId: number): Promise<FoundLine | undefined> {
    for (let page = 1; ; page++) {
      const { zvPageData, totalQty: cartCount } = await firstValueFrom(this.loadPage(page));
      const line = zvPageData?.datas?.find(({ base }) => base?.id === productId);
      if (line) return { id: line.id, qty: line.qty, cartCount };
      if (!zvPageData?.datas?.length || page * zvPageData.size >= zvPageData.total) return undefined;
    }
  }

  /** Loads the whole cart: its lines by product, and their number. */
  async loadContents(): Promise<CartContents> {
    const lines: CartContents['lines'] = new Map();
    for (let page = 1; ; page++) {
      const { zvPageData, totalQty: cartCount } = await firstValueFrom(this.loadPage(page));
      for (const { base, id, qty } of zvPageData?.datas ?? []) if (base) lines.set(base.id, { id, qty });
      if (!zvPageData?.datas?.length || page * zvPageData.size >= zvPageData.total) return { lines, cartCount };
    }
  }

  /** Loads the number of packages in all cart lines. */
  countPackages(): Observable<number> {
    return this.cartRest.getCartInfo(this.cartParams).pipe(map(({ totalItems = 0 }) => totalItems));
  }

  private loadPage(page: number) {
    // `selectedPage` must be sent, but has no meaning here
    return this.cartRest.getCartProduct({ page, selectedPage: 1, ...this.cartParams });
  }

  private get cartParams() {
    const { currencyId, checkedItemIds: checkedCartIds } = this.info;
    return { customerId: this.info.getCartCustomerId(), currencyId, checkedCartIds, strProductType: 'All' };
  }
}

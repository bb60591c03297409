import { provideHttpClient } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of } from 'rxjs';
import { ProductCard } from '../../../../core/records/product-card';
import { readPage } from '../../../../shared/list-pager';
import { RowSelection } from '../../../../shared/ticks/row-selection';
import { ProductActions } from '../product-actions.service';
import { ProductPager } from './product-pager';
import { ProductsComponent } from './products.component';
import { RowPartDirective } from './row-part.directive';

interface Seen {
  day: string;
  info: ProductCard;
}

const seen = (id: number, day: string): Seen => ({
  day,
  info: { base: { id, name: `Bead ${id}`, image: '' }, price: { now: 1 } } as ProductCard,
});

/** Rows on the server, three to a list page. */
const stock = [seen(1, 'Monday'), seen(2, 'Monday'), seen(3, 'Sunday'), seen(4, 'Sunday')];

@Component({
  imports: [ProductsComponent, RowPartDirective],
  template: `
    <app-products [pager]="pager" [selection]="selection" [headingOf]="dayOf" (openTapped)="open($event)">
      <ng-template [rowOf]="pager" part="notes" let-entry>on {{ entry.day }}</ng-template>
      <ng-template [rowOf]="pager" part="rail" let-entry
        ><u>{{ entry.info.base.id }}</u></ng-template
      >
    </app-products>
  `,
})
class HistoryPage {
  readonly pager = new ProductPager<Seen>((page) =>
    of(readPage.fromPageData({ datas: stock.slice((page - 1) * 3, page * 3), page, size: 3, total: stock.length })),
  );
  readonly selection = new RowSelection(this.pager);
  readonly dayOf = ({ day }: Seen) => day;
  opened?: Seen;

  open(entry: Seen): void {
    this.opened = entry;
  }
}

it('shows records that contain a product, with headings, selection and templates of the page', () => {
  const actions = { open: vi.fn() };
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideIonicAngular(), { provide: ProductActions, useValue: actions }],
  });
  const fixture = TestBed.createComponent(HistoryPage);
  const screen: HTMLElement = fixture.nativeElement;
  const texts = (selector: string) => [...screen.querySelectorAll(selector)].map((found) => found.textContent?.trim());
  fixture.detectChanges();
  fixture.detectChanges();
  expect(texts('h2, .name')).toEqual(['Monday', 'Bead 1', 'Bead 2', 'Sunday', 'Bead 3']);

  // the second list page continues the last day of the first one
  const { pager, selection } = fixture.componentInstance;
  pager.next();
  fixture.detectChanges();
  expect(texts('h2')).toEqual(['Monday', 'Sunday']);
  expect(texts('.rail')).toEqual(['1', '2', '3', '4']);
  expect(texts('.about').at(-1)).toContain('on Sunday');

  screen.querySelectorAll<HTMLElement>('[role=checkbox]')[1].click();
  screen.querySelector<HTMLElement>('.name')!.click();
  expect([selection.selectedRows, fixture.componentInstance.opened]).toEqual([[stock[1]], stock[0]]);
  expect(actions.open).not.toHaveBeenCalled();

  // deleted rows are still rendered for a moment
  pager.remove(() => true);
  expect(() => fixture.detectChanges()).not.toThrow();
});

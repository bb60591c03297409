import { TestBed } from '@angular/core/testing';
import { CatFilterComponent, ChosenCategory } from './cat-filter.component';

const catFilters = [
  { id: 2, name: 'Glass Beads', lv: 1 },
  { id: 201, name: 'Czech Glass', lv: 2 },
];
const all = { id: null, name: null };

it.each<[ChosenCategory, string, string, object]>([
  [{ id: 0 }, 'All Categories', 'All Categories', all],
  [all, 'All Categories', 'Glass Beads', { id: 2, name: 'Glass Beads' }],
  [{ id: 201, name: 'Czech Glass' }, 'Czech Glass', 'Czech Glass', { id: 201, name: 'Czech Glass' }],
])('with the category %o marks "%s", and after a tap on "%s" returns %o', (category, marked, tapped, result) => {
  const fixture = TestBed.createComponent(CatFilterComponent);
  const dismiss = vi.fn();
  Object.assign(fixture.componentInstance, { catFilters, category, modal: { dismiss } });
  fixture.detectChanges();
  const rows: HTMLElement[] = [...fixture.nativeElement.querySelectorAll('ion-content button')];
  const isMarked = (row: HTMLElement) => row.getAttribute('aria-current') === 'true';
  expect(rows.filter(isMarked).map((row) => row.textContent!.trim())).toEqual([marked]);
  rows.find((row) => row.textContent!.includes(tapped))!.click();
  expect(dismiss).toHaveBeenCalledWith({ category: result });
});

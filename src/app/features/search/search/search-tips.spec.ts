import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { ProductCard } from '../../../core/records/product-card';
import { BoughtTips, Suggestion } from '../../../core/records/search';
import { Customer } from '../../../core/records/session';
import { IndexRest } from '../../../core/rest/index-rest';
import { ProductRest } from '../../../core/rest/product-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { StorageService } from '../../../core/storage/storage.service';
import { SearchHistory } from './search-history';
import { SearchTips } from './search-tips';

describe('SearchTips', () => {
  const suggest = (...keywords: string[]): Suggestion[] => keywords.map((keyword) => ({ keyword, hlight: keyword }));

  function createTips() {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), SearchTips] });
    const responses: Record<string, Subject<Suggestion[] | null>> = {};
    vi.spyOn(IndexRest.prototype, 'suggestion').mockImplementation((text) => (responses[text] = new Subject()));
    vi.spyOn(IndexRest.prototype, 'hotCategories').mockReturnValue(new Subject());
    const boughtResponse = new Subject<BoughtTips>();
    const bought = vi.spyOn(ProductRest.prototype, 'searchYouHaveBoughtTip').mockReturnValue(boughtResponse);
    const tips = TestBed.inject(SearchTips);
    return { tips, responses, bought, boughtResponse, shownKeywords: () => tips.suggest.map(({ keyword }) => keyword) };
  }

  it('ignores responses to earlier texts, and keeps the old suggestions until the response to the new text', () => {
    const { tips, responses, shownKeywords } = createTips();
    tips.update('be');
    responses['be'].next(suggest('Beads', 'Bells'));
    tips.update('bea');
    tips.update('bell');
    responses['bea'].next(suggest('Beaded Chain'));
    expect(shownKeywords()).toEqual(['Beads', 'Bells']);
    responses['bell'].next(null);
    expect(shownKeywords()).toEqual([]);
  });

  it('removes the suggestions after an error, and reports only the first error', () => {
    const { tips, responses, shownKeywords } = createTips();
    tips.update('bead');
    responses['bead'].next(suggest('Beads'));
    const errors = ['beads', 'beads '].map((text): { isHandled?: boolean } => {
      const error = {};
      tips.update(text);
      responses[text].error(error);
      return error;
    });
    expect([shownKeywords(), errors]).toEqual([[], [{ isHandled: false }, { isHandled: true }]]);
  });

  it('requests bought products only for signed-in customers, and only after a pause in typing', () => {
    const { tips, bought, boughtResponse } = createTips();
    tips.update('be');
    vi.advanceTimersByTime(200);
    expect(bought).not.toHaveBeenCalled();
    ClientInfo.instance.customer = { id: 7 } as Customer;
    tips.update('bea');
    vi.advanceTimersByTime(50);
    tips.update('bead');
    vi.advanceTimersByTime(200);
    expect(bought.mock.calls).toEqual([['bead', 7, 1, 2]]);
    const product = { base: { id: 1, name: 'Beads' }, price: { now: 2 } } as ProductCard;
    boughtResponse.next({ reqNum: 2, appProducts: [product, { base: product.base } as ProductCard] });
    expect(tips.bought).toEqual([product]);
  });
});

it('SearchHistory stores the last six keywords without duplicates, and shows five', async () => {
  let stored = Array.from({ length: 6 }, (_, i) => `word ${i}`);
  TestBed.configureTestingModule({ providers: [SearchHistory] });
  const storage = TestBed.inject(StorageService);
  vi.spyOn(storage, 'getSearchHistory').mockImplementation(async () => stored);
  vi.spyOn(storage, 'setSearchHistory').mockImplementation((keywords) => void (stored = keywords));
  const history = TestBed.inject(SearchHistory);
  await history.add('word 3');
  await history.add('Word 3');
  expect(history.latest).toEqual(['Word 3', 'word 3', 'word 0', 'word 1', 'word 2']);
  expect([stored.length, stored.at(-1)]).toEqual([6, 'word 4']);
  history.clear();
  expect([history.latest, stored]).toEqual([[], []]);
});

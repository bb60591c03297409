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

describe('tips while typing', () => {
  const suggest = (...keywords: string[]): Suggestion[] => keywords.map((keyword) => ({ keyword, hlight: keyword }));

  function start() {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), SearchTips] });
    const answers: Record<string, Subject<Suggestion[] | null>> = {};
    vi.spyOn(IndexRest.prototype, 'suggestion').mockImplementation((text) => (answers[text] = new Subject()));
    vi.spyOn(IndexRest.prototype, 'hotCategories').mockReturnValue(new Subject());
    const answer = new Subject<BoughtTips>();
    const bought = vi.spyOn(ProductRest.prototype, 'searchYouHaveBoughtTip').mockReturnValue(answer);
    const tips = TestBed.inject(SearchTips);
    return { tips, answers, bought, answer, shown: () => tips.suggest.map(({ keyword }) => keyword) };
  }

  it('belong to the text typed last, whatever comes when', () => {
    const { tips, answers, shown } = start();
    tips.update('be');
    answers['be'].next(suggest('Beads', 'Bells'));
    tips.update('bea');
    expect(shown()).toEqual(['Beads']);
    tips.update('bell');
    answers['bea'].next(suggest('Beaded Chain'));
    expect(shown()).toEqual([]);
    answers['bell'].next(null);
    expect(shown()).toEqual([]);
  });

  it('are none when they could not be had, and say so once', () => {
    const { tips, answers, shown } = start();
    tips.update('bead');
    answers['bead'].next(suggest('Beads'));
    const failures = ['beads', 'beads '].map((text): { isHandled?: boolean } => {
      const failure = {};
      tips.update(text);
      answers[text].error(failure);
      return failure;
    });
    expect([shown(), failures]).toEqual([[], [{ isHandled: false }, { isHandled: true }]]);
  });

  it('name what a customer has bought, after a pause', () => {
    const { tips, bought, answer } = start();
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
    answer.next({ reqNum: 2, appProducts: [product, { base: product.base } as ProductCard] });
    expect(tips.bought).toEqual([product]);
  });
});

it('shows the last five searches and keeps six, each once', async () => {
  let stored = Array.from({ length: 6 }, (_, i) => `word ${i}`);
  vi.spyOn(StorageService.prototype, 'getSearchHistory').mockImplementation(async () => stored);
  vi.spyOn(StorageService.prototype, 'setSearchHistory').mockImplementation((keywords) => void (stored = keywords));
  TestBed.configureTestingModule({ providers: [SearchHistory] });
  const history = TestBed.inject(SearchHistory);
  await history.add('word 3');
  await history.add('Word 3');
  expect(history.latest).toEqual(['Word 3', 'word 3', 'word 0', 'word 1', 'word 2']);
  expect([stored.length, stored.at(-1)]).toEqual([6, 'word 4']);
  history.clear();
  expect([history.latest, stored]).toEqual([[], []]);
});

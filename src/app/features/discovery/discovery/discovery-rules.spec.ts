import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { InspirationVideo } from '../../../core/records/discovery';
import { pointTexts } from './point-texts';
import { buildCycledList, VideoPager } from './video-pager';

const videos = (count: number, from = 0) =>
  Array.from({ length: count }, (_, i): InspirationVideo => ({ id: from + i }));
const ids = (list: InspirationVideo[]) => list.map(({ id }) => id);

it.each([
  [0, ['0 points']],
  [499, ['499 points']],
  [500, ['500 points', 'Save $1']],
  [1499, ['1499 points', 'Save $2']],
])('shows a balance of %i points, and what it saves in dollars', (points, texts) => {
  expect(pointTexts(points)).toEqual(texts);
});

it('lists two videos of each kind in turn until all are used up', () => {
  expect(ids(buildCycledList([videos(3), videos(1, 10), videos(4, 20)]))).toEqual([0, 1, 10, 20, 21, 2, 22, 23]);
  expect(ids(buildCycledList([[], [], videos(5)]))).toEqual([0, 1, 2, 3, 4]);
});

it('loads 30 videos per list page, and keeps their number when the list is refreshed', () => {
  // video 0 is in two lists, and appears twice
  const data = { redVideoList: videos(60), howToUserList: videos(1) };
  const pager = TestBed.runInInjectionContext(() => new VideoPager(() => of({ state: 0, data })));
  const steps = [
    () => pager.reload('first-load'),
    () => pager.next(),
    () => pager.reload('refresh'),
    () => pager.next(),
  ];
  const lengths = steps.map((step) => (step(), [pager.rows.length, pager.isComplete]));
  expect(lengths).toEqual([
    [30, false],
    [60, false],
    [60, false],
    [61, true],
  ]);
});

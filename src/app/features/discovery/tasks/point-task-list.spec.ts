import { PointTaskType } from '../../../shared/point-tasks.service';
import { taskTarget } from './point-task-list';

it.each([
  [{ isPromotion: true }, 4],
  [{ isPromotion: false }, 17],
  [undefined, 17],
])('opens the sales page that belongs to the status %o', (status, areaType) => {
  const { path, query } = taskTarget(PointTaskType.BrowseSale, status)!;
  expect(path).toMatch(/^\/product-list\/\d+$/);
  expect(query).toEqual({ searchCond: JSON.stringify({ areaType }), pointType: 1 });
});

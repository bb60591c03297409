import { map, Observable, of } from 'rxjs';
import { rejectEmpty } from '../../../core/http/http-error';
import { InspirationVideo, InspirationVideos } from '../../../core/records/discovery';
import { ApiResult } from '../../../core/response-state';
import { ListPage, ListPager } from '../../../shared/list-pager';

/** So many cards come at a time. */
export const PAGE_SIZE = 30;

/** The kinds take turns, two videos each, for as long as they have some. */
export function buildCycledList(lists: InspirationVideo[][]): InspirationVideo[] {
  const longest = Math.max(...lists.map(({ length }) => length));
  return Array.from({ length: Math.ceil(longest / 2) }, (_, turn) =>
    lists.flatMap((list) => list.slice(2 * turn, 2 * turn + 2)),
  ).flat();
}

/** The shop sends all videos in one answer; the page shows them as the customer scrolls. */
export class VideoPager extends ListPager<InspirationVideo> {
  /** Those that are still to be shown. */
  private rest: InspirationVideo[] = [];

  constructor(request: () => Observable<ApiResult<InspirationVideos>>) {
    super((page) =>
      page === 1
        ? request().pipe(
            rejectEmpty(),
            map((answer) => this.begin(answer)),
          )
        : of(this.cut(PAGE_SIZE)),
    );
  }

  private begin({ data }: ApiResult<InspirationVideos>): ListPage<InspirationVideo> {
    const { creativeTutorialsList = [], howToUserList = [], redVideoList = [] }: InspirationVideos = data ?? {};
    this.rest = buildCycledList([creativeTutorialsList, howToUserList, redVideoList]);
    return this.cut(PAGE_SIZE);
  }

  private cut(count: number): ListPage<InspirationVideo> {
    return { rows: this.rest.splice(0, count), isLast: !this.rest.length };
  }
}

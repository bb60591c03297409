import { map, Observable, of } from 'rxjs';
import { rejectEmpty } from '../../../core/http/http-error';
import { InspirationVideo, InspirationVideos } from '../../../core/records/discovery';
import { ApiResult } from '../../../core/response-state';
import { ListPage, ListPager } from '../../../shared/list-pager';

export const PAGE_SIZE = 30;

/** Merges the lists: two videos of each in turn, until all are used up. */
export function buildCycledList(lists: InspirationVideo[][]): InspirationVideo[] {
  const longest = Math.max(...lists.map(({ length }) => length));
  return Array.from({ length: Math.ceil(longest / 2) }, (_, round) =>
    lists.flatMap((list) => list.slice(2 * round, 2 * round + 2)),
  ).flat();
}

/** Splits the videos into list pages, since the server sends all of them in one response. */
export class VideoPager extends ListPager<InspirationVideo> {
  /** Videos after the last loaded list page. */
  private remaining: InspirationVideo[] = [];

  constructor(request: () => Observable<ApiResult<InspirationVideos>>) {
    super((page) =>
      page === 1
        ? request().pipe(
            rejectEmpty(),
            map((response) => this.readVideos(response)),
          )
        : of(this.takeRows(PAGE_SIZE)),
    );
  }

  /** Merges the loaded lists. Returns the first list page, and keeps the other videos in `remaining`. */
  private readVideos({ data }: ApiResult<InspirationVideos>): ListPage<InspirationVideo> {
    const { creativeTutorialsList = [], howToUserList = [], redVideoList = [] }: InspirationVideos = data ?? {};
    this.remaining = buildCycledList([creativeTutorialsList, howToUserList, redVideoList]);
    return this.takeRows(PAGE_SIZE);
  }

  private takeRows(count: number): ListPage<InspirationVideo> {
    return { rows: this.remaining.splice(0, count), isLast: !this.remaining.length };
  }
}

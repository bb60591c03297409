import type { SavedInspiration, SavedInspirationList } from '../../src/app/core/records/discovery';
import type { Call, Routes } from '../call';
import { pageOf } from '../catalogue';
import {
  type LikedItems,
  projectCard,
  projectDetail,
  projectLikes,
  projects,
  savedProject,
  savedVideo,
  videoDetail,
  videoLikes,
  videoLists,
} from '../discovery';

/** Number of projects on the discovery tab. */
const DISCOVERY_TAB_PROJECTS = 6;
const LIKED_PAGE_SIZE = 10;

/** For the discovery endpoints, state 0 means success. */
const done = { state: 0 };
const refused = { state: 1 };

/** Saves a like and returns the new number of likes. Returns undefined for visitors and unknown items. */
function like(
  call: Call,
  likedItems: LikedItems,
  id: string,
  likes: (id: string, call: Call) => number | undefined,
): number | undefined {
  if (!call.customer || likes(id, call) === undefined) return undefined;
  likedItems.add(call.customer.id, Number(id));
  return likes(id, call);
}

function unlike({ customer }: Call, likedItems: LikedItems, id: string) {
  if (!customer) return refused;
  likedItems.remove(customer.id, Number(id));
  return done;
}

function likedItemsPage(
  call: Call,
  likedItems: LikedItems,
  show: (id: number, call: Call) => SavedInspiration,
): SavedInspirationList | typeof refused {
  if (!call.customer) return refused;
  const { datas, total } = pageOf(
    likedItems.of(call.customer.id),
    call.query['page'],
    (id) => show(id, call),
    LIKED_PAGE_SIZE,
  );
  return { ...done, data: datas, page: { pageSize: LIKED_PAGE_SIZE, totalRowCount: total } };
}

export const discoveryRoutes: Routes = {
  'GET index/inspirProject': (call) =>
    projects.slice(0, DISCOVERY_TAB_PROJECTS).map((project) => projectCard(project, call)),
  'GET index/inspirationList': (call) =>
    pageOf(projects, call.query['page'], (project) => projectCard(project, call), 10),
  'GET index/inspirationDetail': (call) => projectDetail(call.query['projectId'], call),
  'GET index/addInspirationLike': (call) => {
    const count = like(call, call.state.likedProjects, call.query['projectId'], projectLikes);
    return count === undefined ? refused : { ...done, data: count };
  },
  'GET index/removeInspirationLike': (call) => unlike(call, call.state.likedProjects, call.query['insProId']),
  'GET index/inspirationProjects': (call) => likedItemsPage(call, call.state.likedProjects, savedProject),

  'GET index/videoList': (call) => ({ ...done, data: videoLists(call) }),
  'GET index/videoDetail': (call) => videoDetail(call.query['videoId'], call),
  'GET index/redVideoDetail': (call) => videoDetail(call.query['videoId'], call),
  'GET index/addFavoriteVideo': (call) => {
    const count = like(call, call.state.likedVideos, call.query['videoId'], videoLikes);
    return count === undefined ? refused : { ...done, data: { add: true, count } };
  },
  'GET index/removeFavoriteVideo': (call) => unlike(call, call.state.likedVideos, call.query['videoId']),
  'GET index/findVideoFavorite': (call) => likedItemsPage(call, call.state.likedVideos, savedVideo),
};

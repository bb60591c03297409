import { createHash } from 'node:crypto';
import type { BoughtTips } from '../../src/app/core/records/search';
import { ResponseState } from '../../src/app/core/response-state';
import type { Call, Routes } from '../call';
import { keywordTest } from '../catalogue/keyword';
import { photoKeyOf, searchByPhoto } from '../catalogue/photo-search';
import { boughtBefore, firstCards } from '../catalogue/recommend';
import { matchingCategories, searchStart, suggestions } from '../catalogue/suggest';

/** The app encodes the keyword twice. */
const keyword = ({ query }: Call) => decodeURIComponent(query['keyword']);

export const searchRoutes: Routes = {
  'GET index/init': ({ lang }) => searchStart(lang),
  'POST index/suggestion': (call) => suggestions(keyword(call), call.lang),
  'POST index/hotCategories': (call) => matchingCategories(keyword(call), call.lang),
  'POST product/searchYouHaveBoughtTip': (call): BoughtTips => ({
    reqNum: Number(call.query['reqNum']),
    appProducts: firstCards(boughtBefore(call).filter(keywordTest(keyword(call))), call).slice(0, 2),
  }),

  'POST product/uploadSearchImg': async ({ body, state }) => {
    const photo: Buffer = await body.file.toBuffer();
    const key = `photo-${createHash('sha1').update(photo).digest('hex').slice(0, 16)}`;
    state.savedItems.uploadedPhotos.set(key, photo.toString('base64'));
    return key;
  },
  'POST product/uploadSimileSearchImg': ({ query }) => ({
    state: ResponseState.Success,
    data: photoKeyOf(query['url']),
  }),
  'GET product/productImageSearch': searchByPhoto,
  'GET product/productMasterImageSearch': (call) =>
    searchByPhoto({ ...call, query: { ...call.query, key: photoKeyOf(call.query['url']) } }),
};

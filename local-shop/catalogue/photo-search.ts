import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { ImageSearchInfo, ImageSearchResult } from '../../src/app/core/records/image-search';
import type { Call } from '../call';
import { card } from './card';
import { pick, shuffle } from './draw';
import { goodShownIn, goods, type Good } from './goods';
import { matches } from './keyword';
import { pageOf } from './paging';
import { pictured } from './products';
import { similarTo } from './recommend';
import { inOrder } from './search';

/*
 * The shop doesn't really look at pictures. Its own ones go by their file name and find what they show; a customer's
 * photo finds some good, the same one each time.
 */

const PICTURES = join(dirname(fileURLToPath(import.meta.url)), '../data/pictures');
const RESULTS = 57;

/** The key of a picture that the shop shows somewhere. */
export const keyOf = (url: string) => url.split('/').at(-1)!.split('?')[0];

const goodFor = (key: string): Good => goodShownIn(key) ?? pick(goods, key);

const contentOf = ({ file }: Good) => readFileSync(join(PICTURES, file)).toString('base64');

const objectOf = (good: Good): ImageSearchInfo => ({ key: good.file, imageName: good.file, content: contentOf(good) });

export function searchByPhoto(call: Call): ImageSearchResult {
  const { key, imgName, keyWord, sortType, segmentationIndex, page } = call.query;
  const whole = goodFor(key);
  const [object, ...segments] = shuffle(
    goods.filter(({ category }) => category[0] === whole.category[0]),
    key,
  );
  const sought = (segmentationIndex && segments[Number(segmentationIndex)]) || whole;
  const found = similarTo(pictured(sought.file), call)
    .slice(0, RESULTS)
    .filter(matches(keyWord ?? ''));
  return {
    page: pageOf(inOrder(found, Number(sortType), call), page, (each) => card(each, call)),
    imageName: imgName ?? key,
    content: call.state.shelves.photos.get(key) ?? contentOf(whole),
    searchGraphMatch: {
      imageSearchInfoList: [objectOf(whole), objectOf(object)],
      segmentationImage: segments.slice(0, 2).map(contentOf),
      hostGraphImgName: key,
    },
  };
}

import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import jpeg from 'jpeg-js';
import type { ImageSearchInfo, ImageSearchResult } from '../../src/app/core/records/image-search';
import type { Call } from '../call';
import colourProfiles from '../data/looks.json' with { type: 'json' };
import { type BaseProduct, baseProductInPicture, baseProducts } from './base-products';
import { productCard } from './card';
import {
  type ColourProfile,
  colourProfileOf,
  findObjects,
  type Pixels,
  type Region,
  similarity,
} from './image-analysis';
import { keywordTest } from './keyword';
import { pageOf } from './paging';
import type { Product } from './product';
import { productByPicture } from './products';
import { similarTo } from './recommend';
import { sortProducts } from './search';

const PICTURES = join(dirname(fileURLToPath(import.meta.url)), '../data/pictures');
const MAX_RESULTS = 57;
const MAX_OBJECTS = 4;

/** Result of analysing a picture. Pictures in it are Base64. */
interface PhotoAnalysis {
  content: string;
  objects: ImageSearchInfo[];
  segments: string[];
  /** Most similar products first. */
  similarProducts: Product[];
}

/** Returns the file name in a picture's URL, which is its key. */
export const photoKeyOf = (url: string) => url.split('/').at(-1)!.split('?')[0];

/** Returns products that are similar to an uploaded photo or to a picture of the shop. */
export function searchByPhoto(call: Call): ImageSearchResult {
  const { key, imgName, keyWord, sortType, segmentationIndex, page } = call.query;
  const photo = call.state.savedItems.uploadedPhotos.get(key);
  const own = baseProductInPicture(key) ?? baseProducts[0];
  const { content, objects, segments, similarProducts } = photo
    ? analyseCustomerPhoto(photo, segmentationIndex, call)
    : analyseShopPicture(own, call);
  const found = similarProducts.slice(0, MAX_RESULTS).filter(keywordTest(keyWord ?? ''));
  return {
    page: pageOf(sortProducts(found, Number(sortType), call), page, (each) => productCard(each, call)),
    imageName: imgName ?? key,
    content,
    searchGraphMatch: { imageSearchInfoList: objects, segmentationImage: segments, hostGraphImgName: key },
  };
}

/** Returns what is known about one of the shop's own pictures. */
function analyseShopPicture(base: BaseProduct, call: Call): PhotoAnalysis {
  const contentOf = ({ file }: BaseProduct) => readFileSync(join(PICTURES, file)).toString('base64');
  const parts = (base.made_with ?? []).flatMap((file) => baseProductInPicture(file) ?? []);
  return {
    content: contentOf(base),
    objects: parts.map((part) => ({ key: part.file, imageName: part.file, content: contentOf(part) })),
    segments: [],
    similarProducts: similarTo(productByPicture(base.file), call),
  };
}

/**
 * Analyses the colours of a customer's photo.
 * @param segment index of the half to search for, if the customer chose one
 */
function analyseCustomerPhoto(photo: string, segment: string | undefined, call: Call): PhotoAnalysis {
  const whole = jpeg.decode(Buffer.from(photo, 'base64'), { useTArray: true });
  const halves = halvesOf(whole).map((half) => crop(whole, half));
  const searched = halves[Number(segment ?? NaN)] ?? whole;
  const objects = findObjects(whole)
    .slice(0, MAX_OBJECTS)
    .map((region, i) => ({
      key: `thing-${i}-${call.query['key']}`,
      imageName: `thing-${i}.jpg`,
      content: toBase64(crop(whole, region)),
    }));
  for (const { key, content } of objects) call.state.savedItems.uploadedPhotos.set(key, content);
  return {
    content: photo,
    objects,
    segments: halves.map(toBase64),
    similarProducts: productsByColour(colourProfileOf(searched), call),
  };
}

/** Returns all products, those with the most similar colours first. */
function productsByColour(profile: ColourProfile, call: Call): Product[] {
  const similarities = Object.fromEntries(
    Object.entries(colourProfiles).map(([file, other]) => [file, similarity(profile, other)]),
  );
  const [closest] = [...baseProducts].sort((a, b) => similarities[b.file] - similarities[a.file]);
  // With the same colours, prefer the same category. Repeat a picture only after all others.
  const kind = new Set(productByPicture(closest.file).categories);
  const rating = ({ base, categories, rank }: Product) =>
    similarities[base.file] + 0.1 * categories.filter((each) => kind.has(each)).length - 2 * Math.floor(rank);
  return similarTo(productByPicture(closest.file), call).sort((a, b) => rating(b) - rating(a));
}

function halvesOf({ width, height }: Pixels): Region[] {
  const half = Math.floor(width / 2);
  return [0, half].map((x) => ({ x, y: 0, width: half, height }));
}

function crop({ width, data }: Pixels, { x, y, ...size }: Region): Pixels {
  const rows = Array.from({ length: size.height }, (_, row) => 4 * ((y + row) * width + x));
  return { ...size, data: Buffer.concat(rows.map((at) => data.subarray(at, at + 4 * size.width))) };
}

const toBase64 = (picture: Pixels) => jpeg.encode(picture, 80).data.toString('base64');

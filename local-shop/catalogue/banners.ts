import { AreaType } from '../../src/app/core/search/area-type';
import { bannerRecords, pictureUrl } from './base-products';
import { categoriesByPath } from './categories';
import type { Condition } from './search';

export interface Banner {
  image: string;
  title: string;
  text: string;
  /** Search condition of the list that the banner opens. */
  cond: Condition;
}

/** Texts by the name in the picture's file, as in "banner-glass.webp". */
export const BANNER_TEXTS: Record<string, [title: string, text: string]> = {
  glass: ['Glass that holds the light', 'New Czech colors'],
  gemstones: ['Stones with a story', 'Natural strands from $1.70'],
  pearls: ['Quietly luminous', 'Freshwater pearls, hand sorted'],
  seed: ['Small beads, big color', 'Opaque 11/0 by the gram'],
  tools: ['Good tools, calm hands', 'Pliers that last'],
  charms: ['A little something gold', 'Charms for every wrist'],
  clay: ['Stack them high', 'Polymer clay in new mixes'],
  gifts: ['Wrapped in a minute', 'Boxes, bags and tags'],
  cord: ['Knot, weave, wear', 'Waxed cotton in 40 shades'],
  eye: ['Keep an eye out', 'Lampwork, made by hand'],
  findings: ['The parts that hold', 'Nickel free clasps'],
  crystal: ['Cut to sparkle', 'Faceted rondelles'],
};

export const banners: Banner[] = bannerRecords.map(({ file, category }) => {
  const [title, text] = BANNER_TEXTS[file.slice('banner-'.length, -'.webp'.length)];
  const cond = { areaType: AreaType.NormalArea, categoryId: categoriesByPath(category).at(-1)!.id, page: 1, sort: 8 };
  return { image: pictureUrl(file), title, text, cond };
});

import records from '../data/goods.json' with { type: 'json' };

/** A picture in `data/pictures` and what it shows. */
interface PictureRecord {
  file: string;
  kind: 'good' | 'view' | 'finished' | 'banner';
  /** File of the main picture that this further view belongs to. */
  of?: string;
  colour: { name: string; hex: string };
  name: string;
  /** Names of the three category levels. */
  category: string[];
}

/** A thing in one colour and in the photographed size, or a finished piece. Its sizes and packages are the products. */
export interface BaseProduct extends PictureRecord {
  /** Shared by all colours of the same thing. */
  group?: string;
  material: string;
  shape: string;
  unit: string;
  packages: number[];
  /** Price of the smallest package in US dollars: `max` for one, `min` at the largest quantity. */
  price: { min: number; max: number };
  /** Weight of the smallest package, in grams. */
  weight: number;
  properties: Record<string, string>;
  /** Picture files of the materials of a finished piece. */
  made_with?: string[];
}

const pictures = records as unknown as PictureRecord[];

export const baseProducts = pictures.filter(({ kind }) => kind === 'good' || kind === 'finished') as BaseProduct[];
export const bannerRecords = pictures.filter(({ kind }) => kind === 'banner');

/** Returns the picture files of a base product, the main picture first. */
export const viewsOf = (base: BaseProduct) =>
  [base, ...pictures.filter(({ of }) => of === base.file)].map(({ file }) => file);

/** Returns the base product that a picture shows, also for a further view. */
export function baseProductInPicture(file: string): BaseProduct | undefined {
  const of = pictures.find((picture) => picture.file === file)?.of ?? file;
  return baseProducts.find((base) => base.file === of);
}

/** Returns the key that all colours of a base product share. */
export const rangeOf = ({ group, file }: BaseProduct) => group ?? file;

export const pictureUrl = (file: string) => `{shop}/pictures/${file}`;

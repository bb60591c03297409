import records from '../data/goods.json' with { type: 'json' };

/** One picture of the shop and what it shows. */
interface PictureRecord {
  file: string;
  kind: 'good' | 'view' | 'finished' | 'banner';
  /** For a view: the file of the good that it shows once more. */
  of?: string;
  colour: { name: string; hex: string };
  name: string;
  /** Names of the three levels. */
  category: string[];
}

/** A thing in one colour, photographed in one size; or a finished piece. */
export interface Good extends PictureRecord {
  /** The same thing in other colours has the same group. */
  group?: string;
  material: string;
  shape: string;
  unit: string;
  packages: number[];
  /** In US dollars for the smallest package: in large quantity and single. */
  price: { min: number; max: number };
  /** Grams of the smallest package. */
  weight: number;
  properties: Record<string, string>;
  made_with?: string[];
}

const pictures = records as unknown as PictureRecord[];

export const goods = pictures.filter(({ kind }) => kind === 'good' || kind === 'finished') as Good[];
export const bannerRecords = pictures.filter(({ kind }) => kind === 'banner');

/** The good's own picture, then the further views of it. */
export const viewsOf = (good: Good) => [good, ...pictures.filter(({ of }) => of === good.file)].map(({ file }) => file);

/** The good in a picture, whichever view of it that is. */
export function goodShownIn(file: string): Good | undefined {
  const of = pictures.find((picture) => picture.file === file)?.of ?? file;
  return goods.find((good) => good.file === of);
}

/** Name that all colours of a good share. */
export const rangeOf = ({ group, file }: Good) => group ?? file;

export const pictureUrl = (file: string) => `{shop}/pictures/${file}`;

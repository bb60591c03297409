import type { BaseProduct } from './base-products';

export interface Size {
  /** Text such as "12 x 7 mm". Absent if there is only one size. */
  text?: string;
  /** Size relative to the photographed one. */
  factor: number;
}

/** Usual sizes of beads and findings, in millimetres. */
const USUAL_SIZES_MM = [
  0.3, 0.4, 0.5, 0.6, 0.8, 1, 1.5, 2, 2.5, 3, 4, 5, 6, 8, 10, 12, 14, 16, 18, 20, 22, 25, 30, 35, 40, 50,
];
const MEASURE = /(?<![\d.-])(\d+(?:\.\d+)?)(?: x (\d+(?:\.\d+)?))? mm/;
const MAX_SIZES = 6;

/** Returns the photographed size, then the nearest usual ones. */
export function sizesOf(base: BaseProduct): Size[] {
  const measure = MEASURE.exec(base.name);
  if (!measure || base.kind === 'finished') return [{ factor: 1 }];
  const own = Number(measure[1]);
  const apart = (size: number) => Math.abs(Math.log(size / own));
  const others = USUAL_SIZES_MM.filter((size) => apart(size) > 0.09).sort((a, b) => apart(a) - apart(b));
  return [own, ...others]
    .slice(0, MAX_SIZES)
    .map((size) => ({ text: resizeMeasure(measure[0], size / own), factor: size / own }));
}

/** Scales the first measure in a text. */
export function resizeMeasure(text: string, factor: number): string {
  return text.replace(MEASURE, (_, ...sides: (string | undefined)[]) => {
    const lengths = sides.slice(0, 2).flatMap((side) => (side ? [Number(side) * factor] : []));
    return `${lengths.map((length) => Number(length.toFixed(length < 3 ? 1 : 0))).join(' x ')} mm`;
  });
}

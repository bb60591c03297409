/** A picture as numbers: red, green, blue and opacity of each pixel, row by row. */
export interface Pixels {
  width: number;
  height: number;
  data: Uint8Array;
}

/** A part of a picture, in pixels. */
export interface Region {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** How much of each colour a thing has, one digit from 0 to f for each of 64 colours. */
export type ColourProfile = string;

/** A picture is looked at in so many points each way. */
const POINTS = 48;
/** Colours that differ less are the same ground with more or less light on it. */
const SAME = 48;
/** Anything smaller is dust. */
const LEAST_POINTS = 30;

type Colour = [red: number, green: number, blue: number];

/** The points of a picture that don't show its ground, which is whatever lies in its corners. */
function foregroundOf({ width, height, data }: Pixels): (Colour | undefined)[] {
  const points = Array.from({ length: POINTS ** 2 }, (_, i): Colour => {
    const x = Math.floor(((i % POINTS) + 0.5) * (width / POINTS));
    const y = Math.floor((Math.floor(i / POINTS) + 0.5) * (height / POINTS));
    const at = 4 * (y * width + x);
    return [data[at], data[at + 1], data[at + 2]];
  });
  const corner = [1, POINTS - 2];
  const ground = corner.flatMap((row) => corner.map((column) => points[row * POINTS + column]));
  const isGround = (colour: Colour) =>
    ground.some((other) => colour.reduce((far, part, i) => far + Math.abs(part - other[i]), 0) < SAME);
  return points.map((colour) => (isGround(colour) ? undefined : colour));
}

export function colourProfileOf(picture: Pixels): ColourProfile {
  const counts = new Array<number>(64).fill(0);
  const things = foregroundOf(picture).filter((colour) => !!colour);
  for (const [red, green, blue] of things) counts[16 * (red >> 6) + 4 * (green >> 6) + (blue >> 6)]++;
  return counts.map((count) => Math.round(15 * Math.sqrt(count / (things.length || 1))).toString(16)).join('');
}

/** From 0 for nothing in common to 1 for the same colours. */
export const similarity = (one: ColourProfile, other: ColourProfile) =>
  [...one].reduce((sum, digit, i) => sum + parseInt(digit, 16) * parseInt(other[i], 16), 0) / 225;

/** Where things lie apart from each other in a picture, the largest first. */
export function findObjects(picture: Pixels): Region[] {
  const isThing = foregroundOf(picture).map((colour) => !!colour);
  const found: { size: number; region: Region }[] = [];
  for (const start of isThing.keys()) {
    if (!isThing[start]) continue;
    const open = [start];
    const columns: number[] = [];
    const rows: number[] = [];
    for (let at = open.pop(); at !== undefined; at = open.pop()) {
      if (!isThing[at]) continue;
      isThing[at] = false;
      const column = at % POINTS;
      columns.push(column);
      rows.push(Math.floor(at / POINTS));
      open.push(at - POINTS, at + POINTS);
      if (column) open.push(at - 1);
      if (column < POINTS - 1) open.push(at + 1);
    }
    found.push({ size: columns.length, region: around(columns, rows, picture) });
  }
  return found
    .filter(({ size }) => size >= LEAST_POINTS)
    .sort((a, b) => b.size - a.size)
    .map(({ region }) => region);
}

/** With some ground at each side. */
function around(columns: number[], rows: number[], { width, height }: Pixels): Region {
  const span = (points: number[], length: number) => {
    const from = Math.max(0, Math.min(...points) - 2);
    const to = Math.min(POINTS, Math.max(...points) + 3);
    return [from, to - from].map((point) => Math.floor((point * length) / POINTS));
  };
  const [[x, w], [y, h]] = [span(columns, width), span(rows, height)];
  return { x, y, width: w, height: h };
}

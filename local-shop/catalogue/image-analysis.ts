/** A decoded picture: red, green, blue and opacity of each pixel, row by row. */
export interface Pixels {
  width: number;
  height: number;
  data: Uint8Array;
}

export interface Region {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Shares of 64 colours in a picture, each as a hexadecimal digit. */
export type ColourProfile = string;

/** Pictures are sampled at this number of points in each direction. */
const GRID_SIZE = 48;
/** Largest colour difference between two points of the same background. */
const MAX_BACKGROUND_DIFFERENCE = 48;
/** Smaller groups of points are ignored. */
const MIN_OBJECT_POINTS = 30;

type Colour = [red: number, green: number, blue: number];

/** Samples a picture and removes the background: all points with a similar colour as one of the corners. */
function foregroundOf({ width, height, data }: Pixels): (Colour | undefined)[] {
  const points = Array.from({ length: GRID_SIZE ** 2 }, (_, i): Colour => {
    const x = Math.floor(((i % GRID_SIZE) + 0.5) * (width / GRID_SIZE));
    const y = Math.floor((Math.floor(i / GRID_SIZE) + 0.5) * (height / GRID_SIZE));
    const at = 4 * (y * width + x);
    return [data[at], data[at + 1], data[at + 2]];
  });
  const corner = [1, GRID_SIZE - 2];
  const background = corner.flatMap((row) => corner.map((column) => points[row * GRID_SIZE + column]));
  const isBackground = (colour: Colour) =>
    background.some(
      (other) => colour.reduce((far, part, i) => far + Math.abs(part - other[i]), 0) < MAX_BACKGROUND_DIFFERENCE,
    );
  return points.map((colour) => (isBackground(colour) ? undefined : colour));
}

/** Returns the colours of a picture without its background. */
export function colourProfileOf(picture: Pixels): ColourProfile {
  const counts = new Array<number>(64).fill(0);
  const foreground = foregroundOf(picture).filter((colour) => !!colour);
  for (const [red, green, blue] of foreground) counts[16 * (red >> 6) + 4 * (green >> 6) + (blue >> 6)]++;
  return counts.map((count) => Math.round(15 * Math.sqrt(count / (foreground.length || 1))).toString(16)).join('');
}

/** Compares two colour profiles. Returns 0 for no common colour to 1 for the same colours. */
export const similarity = (one: ColourProfile, other: ColourProfile) =>
  [...one].reduce((sum, digit, i) => sum + parseInt(digit, 16) * parseInt(other[i], 16), 0) / 225;

/** Returns the regions of separate objects in a picture, largest first. */
export function findObjects(picture: Pixels): Region[] {
  const isUnvisited = foregroundOf(picture).map((colour) => !!colour);
  const found: { size: number; region: Region }[] = [];
  for (const start of isUnvisited.keys()) {
    if (!isUnvisited[start]) continue;
    const queue = [start];
    const columns: number[] = [];
    const rows: number[] = [];
    for (let at = queue.pop(); at !== undefined; at = queue.pop()) {
      if (!isUnvisited[at]) continue;
      isUnvisited[at] = false;
      const column = at % GRID_SIZE;
      columns.push(column);
      rows.push(Math.floor(at / GRID_SIZE));
      queue.push(at - GRID_SIZE, at + GRID_SIZE);
      if (column) queue.push(at - 1);
      if (column < GRID_SIZE - 1) queue.push(at + 1);
    }
    found.push({ size: columns.length, region: boundingRegion(columns, rows, picture) });
  }
  return found
    .filter(({ size }) => size >= MIN_OBJECT_POINTS)
    .sort((a, b) => b.size - a.size)
    .map(({ region }) => region);
}

/** Returns the rectangle around these points with some background at each side. */
function boundingRegion(columns: number[], rows: number[], { width, height }: Pixels): Region {
  const span = (points: number[], length: number) => {
    const from = Math.max(0, Math.min(...points) - 2);
    const to = Math.min(GRID_SIZE, Math.max(...points) + 3);
    return [from, to - from].map((point) => Math.floor((point * length) / GRID_SIZE));
  };
  const [[x, w], [y, h]] = [span(columns, width), span(rows, height)];
  return { x, y, width: w, height: h };
}

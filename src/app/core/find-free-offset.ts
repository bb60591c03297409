/** How far from its own place a button may stand, in pixels. Not much lower: there are bars. */
export const [MAX_UP_PX, MAX_DOWN_PX, STEP_PX] = [250, 60, 3];
/** Longer than this on both sides, a target is a picture or a tile. */
const LARGE_TARGET_PX = 90;

export type Box = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;

/** How much they share, in square pixels. */
function shared(one: Box, other: Box): number {
  const width = Math.min(one.right, other.right) - Math.max(one.left, other.left);
  const height = Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top);
  return Math.max(0, width) * Math.max(0, height);
}

/** Whether the button lies on its middle, or on more than this part of it. Of a picture or a tile enough is left. */
function hides(button: Box, target: Box, part: number): boolean {
  const { left, top, right, bottom } = target;
  const [x, y] = [(left + right) / 2, (top + bottom) / 2];
  const middle = { left: x - 1, top: y - 1, right: x + 1, bottom: y + 1 };
  const most = right - left > LARGE_TARGET_PX && bottom - top > LARGE_TARGET_PX ? 1 / 4 : part;
  return shared(button, middle) > 0 || shared(button, target) > (right - left) * (bottom - top) * most;
}

/**
 * The order of what shares the lower part of the screen: bars and buttons of the page stand still, and what floats steps
 * aside, a toast for the main buttons, the round buttons for all that is tapped or read.
 *
 * Answers the shortest way, up (below 0) or down, to where it lies on nothing to tap and touches none of the others. Where
 * all is full, it may lie on a margin. There may be no room at all.
 */
export function findFreeOffset(
  { left, top, right, bottom }: Box,
  targets: Box[],
  others: Box[] = [],
): number | undefined {
  const ways = Array.from({ length: MAX_UP_PX / STEP_PX }, (_, step) => [step * STEP_PX, -step * STEP_PX]).flat();
  for (const part of [0, 1 / 6]) {
    for (const way of ways.filter((each) => each <= MAX_DOWN_PX)) {
      const there = { left, top: top + way, right, bottom: bottom + way };
      const isFree = !targets.some((target) => hides(there, target, part));
      if (isFree && !others.some((other) => shared(there, other))) return way;
    }
  }
  return undefined;
}

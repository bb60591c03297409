export const [MAX_UP_PX, MAX_DOWN_PX, STEP_PX] = [250, 60, 3];
/** A target whose width and height are above this is a picture or a tile. */
const LARGE_TARGET_PX = 90;

export type Box = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;

function sharedArea(one: Box, other: Box): number {
  const width = Math.min(one.right, other.right) - Math.max(one.left, other.left);
  const height = Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top);
  return Math.max(0, width) * Math.max(0, height);
}

/**
 * Whether the button covers the middle of the target or too much of its area: over a quarter of a large target, or over the
 * fraction `part` of a smaller one.
 */
function covers(button: Box, target: Box, part: number): boolean {
  const { left, top, right, bottom } = target;
  const [x, y] = [(left + right) / 2, (top + bottom) / 2];
  const middle = { left: x - 1, top: y - 1, right: x + 1, bottom: y + 1 };
  const maxPart = right - left > LARGE_TARGET_PX && bottom - top > LARGE_TARGET_PX ? 1 / 4 : part;
  return sharedArea(button, middle) > 0 || sharedArea(button, target) > (right - left) * (bottom - top) * maxPart;
}

/**
 * Returns how far a floating element must move up (negative) or down so that it covers nothing important, in pixels. Returns
 * undefined if there is no free place nearby.
 * @param targets elements that may be covered a little, but not in the middle
 * @param others elements that must not be covered at all
 */
export function findFreeOffset(
  { left, top, right, bottom }: Box,
  targets: Box[],
  others: Box[] = [],
): number | undefined {
  const offsets = Array.from({ length: MAX_UP_PX / STEP_PX }, (_, step) => [step * STEP_PX, -step * STEP_PX]).flat();
  // first look for a place where small targets aren't covered at all
  for (const part of [0, 1 / 6]) {
    for (const offset of offsets.filter((each) => each <= MAX_DOWN_PX)) {
      const moved = { left, top: top + offset, right, bottom: bottom + offset };
      const isFree = !targets.some((target) => covers(moved, target, part));
      if (isFree && !others.some((other) => sharedArea(moved, other))) return offset;
    }
  }
  return undefined;
}

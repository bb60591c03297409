export const [MAX_UP_PX, MAX_DOWN_PX, STEP_PX] = [250, 60, 3];

export type Box = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;

/**
 * Returns how far a floating element must move up (negative) or down so that it covers none of the obstacles, in pixels.
 * Returns undefined if there is no free place nearby.
 */
export function findFreeOffset({ left, top, right, bottom }: Box, obstacles: Box[]): number | undefined {
  const isFree = (offset: number) =>
    !obstacles.some(
      (other) => other.left < right && other.right > left && other.top < bottom + offset && other.bottom > top + offset,
    );
  for (let distance = 0; distance <= MAX_UP_PX; distance += STEP_PX) {
    if (distance <= MAX_DOWN_PX && isFree(distance)) return distance;
    if (isFree(-distance)) return -distance;
  }
  return undefined;
}

export interface Point {
  x: number;
  y: number;
}

const MOST_ZOOM = 10;
/** The focus marker stays clear of the edges and of the controls above and below. */
const CLEAR = { side: 40, top: 100, bottom: 140 };

/** The zoom after two fingers have moved apart or together: `spread` is 2 when they are twice as far apart. */
export function pinchedZoom(startZoom: number, spread: number): number {
  return Math.min(MOST_ZOOM, Math.max(1, Math.round(startZoom * spread)));
}

export function fingerDistance([a, b]: TouchList): number {
  return Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY);
}

/** Upper left corner of the focus marker for a tap at this point of the screen, within the area of the live picture. */
export function focusMarker(tap: Point, area: { left: number; top: number; width: number; height: number }): Point {
  const within = (value: number, least: number, most: number) => Math.max(least, Math.min(most, value));
  return {
    x: within(tap.x - area.left, CLEAR.side, area.width - CLEAR.side) - 40,
    y: within(tap.y - area.top, CLEAR.top, area.height - CLEAR.bottom) - 40,
  };
}

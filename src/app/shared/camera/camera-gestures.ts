export interface Point {
  x: number;
  y: number;
}

const MAX_ZOOM = 10;
/** The focus marker stays clear of the edges and of the controls above and below. */
const MARKER_MARGINS_PX = { side: 40, top: 100, bottom: 140 };

/** The zoom after two fingers have moved apart or together: `spread` is 2 when they are twice as far apart. */
export function pinchedZoom(startZoom: number, spread: number): number {
  return Math.min(MAX_ZOOM, Math.max(1, Math.round(startZoom * spread)));
}

export function fingerDistance([a, b]: TouchList): number {
  return Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY);
}

/** Upper left corner of the focus marker for a tap at this point of the screen, within the area of the live picture. */
export function focusMarkerPosition(
  tap: Point,
  area: { left: number; top: number; width: number; height: number },
): Point {
  const within = (value: number, least: number, most: number) => Math.max(least, Math.min(most, value));
  return {
    x: within(tap.x - area.left, MARKER_MARGINS_PX.side, area.width - MARKER_MARGINS_PX.side) - 40,
    y: within(tap.y - area.top, MARKER_MARGINS_PX.top, area.height - MARKER_MARGINS_PX.bottom) - 40,
  };
}

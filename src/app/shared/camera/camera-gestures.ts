export interface Point {
  x: number;
  y: number;
}

const MAX_ZOOM = 10;
/** Minimum distance of the focus indicator's centre from the edges of the live picture, where the controls are. */
const INDICATOR_MARGINS_PX = { side: 40, top: 100, bottom: 140 };

/**
 * Returns the new zoom factor, a whole number from 1 to `MAX_ZOOM`. `spread` is 2 if the distance of the fingers has doubled.
 */
export function pinchedZoom(startZoom: number, spread: number): number {
  return Math.min(MAX_ZOOM, Math.max(1, Math.round(startZoom * spread)));
}

export function fingerDistance([a, b]: TouchList): number {
  return Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY);
}

/**
 * Returns the upper left corner of the focus indicator, relative to the live picture (`area`). The indicator is centred on
 * the tapped point, but kept away from the edges and the controls there.
 */
export function focusIndicatorPosition(
  tap: Point,
  area: { left: number; top: number; width: number; height: number },
): Point {
  const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(max, value));
  // 40 px are about half the size of the indicator
  return {
    x: clamp(tap.x - area.left, INDICATOR_MARGINS_PX.side, area.width - INDICATOR_MARGINS_PX.side) - 40,
    y: clamp(tap.y - area.top, INDICATOR_MARGINS_PX.top, area.height - INDICATOR_MARGINS_PX.bottom) - 40,
  };
}

import type { RingSizeTable } from '../../src/app/core/records/product-detail';
import type { ApiResult } from '../../src/app/core/response-state';

/** Response states that the app expects. */
const RING_TABLE_STATE = 20;
const INCHES_STATE = 21;
const NO_GUIDE_STATE = 0;

/** Possible diameters of a ring, in millimetres. */
const RING_DIAMETER_MM = { from: 14, to: 21 };

/** Converts a size to inches, or returns the table of ring sizes for a ring. */
export function sizeGuide(size: string, isRing: boolean): ApiResult<string | RingSizeTable> {
  const sides = size.match(/\d+(\.\d+)?(?=.*(mm|cm))/g)?.map(Number);
  if (!sides) return { state: NO_GUIDE_STATE };
  const inches = (length: number) => (length / (size.includes('cm') ? 2.54 : 25.4)).toFixed(2);
  const [across] = sides;
  if (!isRing || across < RING_DIAMETER_MM.from || across > RING_DIAMETER_MM.to) {
    return { state: INCHES_STATE, data: `${sides.map(inches).join(' x ')} in` };
  }
  const around = across * Math.PI;
  const american = Math.round((across - 11.63) / 0.4064) / 2;
  return {
    state: RING_TABLE_STATE,
    data: {
      inch: inches(across),
      unit: `${across}`,
      otherInch: inches(around),
      size0: around.toFixed(1),
      size1: `${american}`,
      size2: String.fromCharCode(65 + Math.round(american * 2)),
      size3: `${Math.round(around - 37)}`,
      size4: `${Math.round(around - 40)}`,
      size5: `${Math.round(around - 40)}`,
    },
  };
}

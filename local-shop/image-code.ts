import { randomInt } from 'node:crypto';
import { crc32, deflateSync } from 'node:zlib';

/** Characters that are easy to distinguish. Each has five columns of pixels, the lowest bit is the top one. */
const GLYPHS: Record<string, number[]> = {
  A: [0x7e, 0x11, 0x11, 0x11, 0x7e],
  C: [0x3e, 0x41, 0x41, 0x41, 0x22],
  E: [0x7f, 0x49, 0x49, 0x49, 0x41],
  F: [0x7f, 0x09, 0x09, 0x09, 0x01],
  H: [0x7f, 0x08, 0x08, 0x08, 0x7f],
  K: [0x7f, 0x08, 0x14, 0x22, 0x41],
  P: [0x7f, 0x09, 0x09, 0x09, 0x06],
  R: [0x7f, 0x09, 0x19, 0x29, 0x46],
  T: [0x01, 0x01, 0x7f, 0x01, 0x01],
  X: [0x63, 0x14, 0x08, 0x14, 0x63],
  Y: [0x07, 0x08, 0x70, 0x08, 0x07],
  3: [0x21, 0x41, 0x45, 0x4b, 0x31],
  4: [0x18, 0x14, 0x12, 0x7f, 0x10],
  7: [0x01, 0x71, 0x09, 0x05, 0x03],
  9: [0x06, 0x49, 0x49, 0x29, 0x1e],
};
const CODE_LENGTH = 4;

const WIDTH_PX = 136;
const HEIGHT_PX = 56;
/** Size of one pixel of a character in the picture. */
const DOT_PX = 5;
/** Distance between the left edges of two characters. */
const CHARACTER_SPACING_PX = 31;

const BACKGROUND_GREY = 0xf2;
const TEXT_GREY = 0x33;
const STRIKE_GREY = 0x80;

export function newImageCode(): string {
  const characters = Object.keys(GLYPHS);
  return Array.from({ length: CODE_LENGTH }, () => characters[randomInt(characters.length)]).join('');
}

/** Draws the code along a wave with a line through it. Returns a PNG as Base64. */
export function drawImageCode(code: string): string {
  const rows = Array.from({ length: HEIGHT_PX }, (_, y) =>
    // the 0 at the start of each row means: no filter
    Buffer.from([0, ...Array.from({ length: WIDTH_PX }, (_, x) => greyAt(code, x, y))]),
  );
  const header = Buffer.alloc(13);
  header.writeUInt32BE(WIDTH_PX, 0);
  header.writeUInt32BE(HEIGHT_PX, 4);
  header[8] = 8; // bits per pixel
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    pngChunk('IHDR', header),
    pngChunk('IDAT', deflateSync(Buffer.concat(rows))),
    pngChunk('IEND', Buffer.alloc(0)),
  ]).toString('base64');
}

function greyAt(code: string, x: number, y: number): number {
  if (Math.abs(y - 28 - 14 * Math.sin(x / 22)) < 1) return STRIKE_GREY;
  const place = Math.floor((x - 8) / CHARACTER_SPACING_PX);
  const column = Math.floor(((x - 8) % CHARACTER_SPACING_PX) / DOT_PX);
  const row = Math.floor((y - 11 - 5 * Math.sin(x / 16)) / DOT_PX);
  const dots = GLYPHS[code[place]]?.[column] ?? 0;
  return row >= 0 && row < 7 && (dots >> row) & 1 ? TEXT_GREY : BACKGROUND_GREY;
}

function pngChunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), data]);
  const length = Buffer.alloc(4);
  const sum = Buffer.alloc(4);
  length.writeUInt32BE(data.length);
  sum.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, sum]);
}

import { pow } from 'micro-rsa-dsa-dh/utils.js';
import { AppConfig } from '../app-config';

/** PKCS#1 v1.5 takes this much of a block for its padding. */
const PADDING_BYTES = 11;

/** Whether the text fits one RSA block: a longer one cannot be encrypted. */
export function canEncrypt(text: string): boolean {
  return new TextEncoder().encode(text).length <= publicKey().size - PADDING_BYTES;
}

/** The text under the server's public key: RSA, Base64, URI-encoded; "false" for none or for one that can't be encrypted. */
export function encodeLoginInfo(text: string | null | undefined): string {
  if (!text) return 'false';
  try {
    return encodeURIComponent(btoa(String.fromCharCode(...encrypt(new TextEncoder().encode(text)))));
  } catch {
    return 'false';
  }
}

/** RSA's PKCS#1 v1.5. Each request needs it anew, and the library's own would ask for every random byte by itself: 6 ms. */
function encrypt(message: Uint8Array): number[] {
  const { n, e, size } = publicKey();
  const block = [0, 2, ...filler(size - message.length - 3), 0, ...message];
  const encrypted = pow(toNumber(block), e, n)
    .toString(16)
    .padStart(2 * size, '0');
  return Array.from({ length: size }, (_, at) => parseInt(encrypted.slice(2 * at, 2 * at + 2), 16));
}

/** Random bytes, none of them 0. */
function filler(length: number): Uint8Array {
  if (length < PADDING_BYTES - 3) throw new Error('The text is too long for one block.');
  const drawn = crypto.getRandomValues(new Uint8Array(2 * length)).filter(Boolean);
  return drawn.length < length ? filler(length) : drawn.subarray(0, length);
}

interface Key {
  n: bigint;
  e: bigint;
  /** Bytes of a block. */
  size: number;
}

let known: { text: string; key: Key } | undefined;

function publicKey(): Key {
  if (known?.text !== AppConfig.publicKey) known = { text: AppConfig.publicKey, key: readKey(AppConfig.publicKey) };
  return known.key;
}

/** A SubjectPublicKeyInfo ends in two integers, the modulus and the exponent. */
function readKey(base64: string): Key {
  const der = Uint8Array.from(atob(base64), (char) => char.charCodeAt(0));
  const info = contents(der, 0);
  const algorithm = contents(der, info.start);
  const bits = contents(der, algorithm.end);
  const numbers = contents(der, bits.start + 1);
  const modulus = contents(der, numbers.start);
  const exponent = contents(der, modulus.end);
  const n = toNumber(der.subarray(modulus.start, modulus.end));
  return { n, e: toNumber(der.subarray(exponent.start, exponent.end)), size: Math.ceil(n.toString(16).length / 2) };
}

/** Where the contents of the DER element at `at` begin and end. */
function contents(der: Uint8Array, at: number): { start: number; end: number } {
  const first = der[at + 1];
  const extra = first < 0x80 ? 0 : first & 0x7f;
  const length = extra ? Number(toNumber(der.subarray(at + 2, at + 2 + extra))) : first;
  const start = at + 2 + extra;
  return { start, end: start + length };
}

function toNumber(bytes: Iterable<number>): bigint {
  return BigInt('0x' + Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join(''));
}

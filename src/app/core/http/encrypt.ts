import { pow } from 'micro-rsa-dsa-dh/utils.js';
import { AppConfig } from '../app-config';

/** Bytes of an RSA block without text: 3 fixed and at least 8 random ones. */
const BLOCK_OVERHEAD_BYTES = 11;

/** Whether the text fits into one RSA block. */
export function canEncrypt(text: string): boolean {
  return new TextEncoder().encode(text).length <= serverPublicKey().size - BLOCK_OVERHEAD_BYTES;
}

/**
 * Encrypts a text, such as the login token, with the server's public key. Returns URI-encoded Base64, or "false" if it is
 * empty or can't be encrypted.
 */
export function encodeLoginInfo(text: string | null | undefined): string {
  if (!text) return 'false';
  try {
    return encodeURIComponent(btoa(String.fromCharCode(...encrypt(new TextEncoder().encode(text)))));
  } catch {
    return 'false';
  }
}

/** Encrypts with the server's public key, by PKCS#1 v1.5. Throws an error if the message is too long. */
function encrypt(message: Uint8Array): number[] {
  // the library's own function would take 6 ms for each request, because it draws random bytes one by one
  const { n, e, size } = serverPublicKey();
  const block = [0, 2, ...randomPadding(size - message.length - 3), 0, ...message];
  const encrypted = pow(toBigInt(block), e, n)
    .toString(16)
    .padStart(2 * size, '0');
  return Array.from({ length: size }, (_, at) => parseInt(encrypted.slice(2 * at, 2 * at + 2), 16));
}

/** Returns random bytes other than 0. Throws an error if `length` is below 8: then the text is too long. */
function randomPadding(length: number): Uint8Array {
  if (length < BLOCK_OVERHEAD_BYTES - 3) throw new Error('The text is too long for one block.');
  const bytes = crypto.getRandomValues(new Uint8Array(2 * length)).filter(Boolean);
  return bytes.length < length ? randomPadding(length) : bytes.subarray(0, length);
}

interface RsaKey {
  /** Modulus. */
  n: bigint;
  /** Exponent. */
  e: bigint;
  /** In bytes. */
  size: number;
}

let cachedKey: { text: string; key: RsaKey } | undefined;

function serverPublicKey(): RsaKey {
  if (cachedKey?.text !== AppConfig.publicKey)
    cachedKey = { text: AppConfig.publicKey, key: parseRsaKey(AppConfig.publicKey) };
  return cachedKey.key;
}

/** Parses a public key: a SubjectPublicKeyInfo, DER in Base64. */
function parseRsaKey(base64: string): RsaKey {
  const der = Uint8Array.from(atob(base64), (char) => char.charCodeAt(0));
  const keyInfo = contentRange(der, 0);
  const algorithm = contentRange(der, keyInfo.start);
  const bits = contentRange(der, algorithm.end);
  // skip the first byte, the number of unused bits
  const numbers = contentRange(der, bits.start + 1);
  const modulus = contentRange(der, numbers.start);
  const exponent = contentRange(der, modulus.end);
  const n = toBigInt(der.subarray(modulus.start, modulus.end));
  return { n, e: toBigInt(der.subarray(exponent.start, exponent.end)), size: Math.ceil(n.toString(16).length / 2) };
}

/** Returns the start and the exclusive end of the contents of the DER element at `at`. */
function contentRange(der: Uint8Array, at: number): { start: number; end: number } {
  const lengthByte = der[at + 1];
  const extraLengthBytes = lengthByte < 0x80 ? 0 : lengthByte & 0x7f;
  const length = extraLengthBytes ? Number(toBigInt(der.subarray(at + 2, at + 2 + extraLengthBytes))) : lengthByte;
  const start = at + 2 + extraLengthBytes;
  return { start, end: start + length };
}

function toBigInt(bytes: Iterable<number>): bigint {
  return BigInt('0x' + Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join(''));
}

import { constants, createPrivateKey, createPublicKey, generateKeyPairSync, privateDecrypt } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const KEY_FILE = join(dirname(fileURLToPath(import.meta.url)), '../.local/shop-key.pem');

/** The shop's private key, made at the first start. */
function readOrMakeKey() {
  if (!existsSync(KEY_FILE)) {
    const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
    mkdirSync(dirname(KEY_FILE), { recursive: true });
    writeFileSync(KEY_FILE, privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 });
  }
  return createPrivateKey(readFileSync(KEY_FILE));
}

const key = readOrMakeKey();

/** What the app encrypts with: Base64 of the DER form. */
export const publicKey = createPublicKey(key).export({ type: 'spki', format: 'der' }).toString('base64');

/** Reads a text that the app encrypted; undefined for "false" and for anything else that is no such text. */
export function decrypt(encoded: string | undefined): string | undefined {
  if (!encoded || encoded === 'false') return undefined;
  try {
    const buffer = Buffer.from(decodeURIComponent(encoded), 'base64');
    // Node refuses to take off PKCS#1 v1.5 padding itself: 0, 2, filler without zeros, 0, text
    const block = privateDecrypt({ key, padding: constants.RSA_NO_PADDING }, buffer);
    const end = block.indexOf(0, 2);
    return block[0] === 0 && block[1] === 2 && end > 9 ? block.subarray(end + 1).toString('utf8') : undefined;
  } catch {
    return undefined;
  }
}

import { constants, createPrivateKey, createPublicKey, generateKeyPairSync, privateDecrypt } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const KEY_FILE = join(dirname(fileURLToPath(import.meta.url)), '../.local/shop-key.pem');

/** Returns the shop's private key. Creates it at the first start. */
function readOrMakeKey() {
  if (!existsSync(KEY_FILE)) {
    const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
    mkdirSync(dirname(KEY_FILE), { recursive: true });
    writeFileSync(KEY_FILE, privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 });
  }
  return createPrivateKey(readFileSync(KEY_FILE));
}

const key = readOrMakeKey();

/** The key that the app encrypts with: DER as Base64. */
export const publicKey = createPublicKey(key).export({ type: 'spki', format: 'der' }).toString('base64');

/** Decrypts a text from the app. Returns undefined for "false" and invalid input. */
export function decrypt(encoded: string | undefined): string | undefined {
  if (!encoded || encoded === 'false') return undefined;
  try {
    const buffer = Buffer.from(decodeURIComponent(encoded), 'base64');
    // Node doesn't remove PKCS#1 v1.5 padding itself. The format is: 0, 2, random bytes without 0, 0, text.
    const block = privateDecrypt({ key, padding: constants.RSA_NO_PADDING }, buffer);
    const end = block.indexOf(0, 2);
    return block[0] === 0 && block[1] === 2 && end > 9 ? block.subarray(end + 1).toString('utf8') : undefined;
  } catch {
    return undefined;
  }
}

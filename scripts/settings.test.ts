import assert from 'node:assert/strict';
import { generateKeyPairSync } from 'node:crypto';
import { test } from 'node:test';
import { DEFAULT_RESPONSE_STATES } from '../src/app/core/settings';
import { checkSettings } from './settings';

const der = { type: 'spki', format: 'der' } as const;
const rsa = generateKeyPairSync('rsa', { modulusLength: 1024 }).publicKey;
const ec = generateKeyPairSync('ec', { namedCurve: 'P-256' }).publicKey;
const publicKey = rsa.export(der).toString('base64');
const validSettings = {
  serverUrl: 'https://app.example.com/rest/',
  apiKey: 'key',
  publicKey,
  webDomain: 'example.com',
};

void test('checkSettings() names each setting that is missing or invalid', () => {
  const invalidValues: [name: string, ...values: unknown[]][] = [
    ['serverUrl', undefined, 'https://app.example.com', 'app.example.com:443/', ' '],
    ['apiKey', undefined, 12, 'two\nlines'],
    ['publicKey', undefined, 'the key', ec.export(der).toString('base64'), rsa.export({ type: 'spki', format: 'pem' })],
    ['webDomain', undefined, 'www.example.com', 'https://example.com', 'example.com/'],
    ['states', { Success: 1 }, { ...DEFAULT_RESPONSE_STATES, NeedLogin: '1002' }],
  ];
  for (const [name, ...values] of invalidValues) {
    for (const value of values)
      assert.throws(() => checkSettings({ ...validSettings, [name]: value }), new RegExp(`^Error: ${name} `));
  }
  assert.throws(() => checkSettings(null), /serverUrl/);
});

void test('checkSettings() accepts valid settings', () => {
  const keyWithLineBreaks = publicKey.replace(/.{64}/g, '$&\n');
  const states = { ...DEFAULT_RESPONSE_STATES, OrderBackToCart: DEFAULT_RESPONSE_STATES.BackToCart };
  for (const more of [{}, { serverUrl: 'http://10.0.0.2:8080/' }, { publicKey: keyWithLineBreaks }, { states }]) {
    checkSettings({ ...validSettings, ...more });
  }
});

import { Capacitor } from '@capacitor/core';
import { ToastController } from '@ionic/angular/toast-controller';
import { AppConfig } from '../app-config';
import { ClientInfo } from '../client-info';
import { FileDownloadHelper } from './file-download-helper';

const phone = vi.hoisted(() => ({
  getInfo: async () => ({ version: '3.2.1' }),
  getUri: async ({ path }: { path: string }) => ({ uri: `file:///cache/${path}` }),
  copy: vi.fn(),
  downloadFile: vi.fn(),
  share: vi.fn(),
}));
vi.mock('@capacitor/app', () => ({ App: phone }));
vi.mock('@capacitor/filesystem', () => ({ Filesystem: phone, Directory: { Cache: 'CACHE', Data: 'DATA' } }));
vi.mock('@capacitor/file-transfer', () => ({ FileTransfer: phone }));
vi.mock('@capacitor/share', () => ({ Share: phone }));

const told: unknown[] = [];
const toasts = {
  create: async ({ message }: { message: string }) => (told.push(message), { present: vi.fn() }),
} as unknown as ToastController;

const save = (address: string, name?: string) =>
  FileDownloadHelper.saveInBackground(address, name, 'application/pdf', toasts, (saved) => told.push(saved));

beforeEach(() => {
  told.length = 0;
  Object.values(phone).forEach((method) => 'mockReset' in method && method.mockReset().mockResolvedValue(undefined));
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android');
  vi.spyOn(console, 'warn').mockReturnValue();
});

it.each([
  ['docs/My%20Invoice.pdf', 'MyInvoice.pdf'],
  ['50% off?.pdf', '50%off.pdf'],
  ['docs/..%2F..%2Fshop.db', '....shop.db'],
  ['..', 'file_1700'],
  [undefined, 'file_1700'],
])('saves and shares %s as %s', async (given, name) => {
  vi.useFakeTimers({ now: 1700 });
  phone.copy.mockRejectedValue('disk full');
  await save('https://elsewhere.test/x', given);
  expect(told).toEqual([true]);
  expect(phone.share).toHaveBeenCalledWith({ title: name, text: name, url: `file:///cache/${name}` });
});

describe('tells who is asking', () => {
  const server = AppConfig.serverUrl;
  beforeEach(() => (AppConfig.serverUrl = 'https://app.shop.test/rest/'));
  afterEach(() => (AppConfig.serverUrl = server));

  it.each([
    ['https://app.shop.test/order/1.pdf', true],
    ['https://zorvani.test/1.pdf', true],
    ['https://de.zorvani.test/1.pdf', true],
    ['http://de.zorvani.test/1.pdf', false],
    ['https://notzorvani.test/1.pdf', false],
    ['https://zorvani.test@elsewhere.test/1.pdf', false],
    ['https://elsewhere.test/zorvani.test', false],
  ])('%s: %s', async (address, trusted) => {
    ClientInfo.instance.loginInfo = 'token';
    await save(address);
    const { headers } = phone.downloadFile.mock.lastCall![0];
    const secrets = ['zv-key', 'zv-lang', 'app-version', 'loginInfo'];
    expect(Object.keys(headers)).toEqual(['Accept', ...(trusted ? secrets : [])]);
  });
});

it('says when there is no file to come', async () => {
  await save('');
  expect(told).toEqual([false, 'Invalid download URL']);
  expect(phone.downloadFile).not.toHaveBeenCalled();
  phone.downloadFile.mockRejectedValue(new Error('HTTP error: 404'));
  await save('https://elsewhere.test/x');
  expect(told.slice(2)).toEqual([false, 'File download error!']);
  expect(phone.share).not.toHaveBeenCalled();
});

import { fileTransfer } from '../../platform/file-transfer';
import { shareSheet } from '../../platform/share';
import { AppConfig } from '../app-config';
import { ClientInfo } from '../session/client-info';
import { ToastHelper } from '../toast-helper';
import { FileDownloadHelper, headersFor } from './file-download-helper';

const calls: unknown[] = [];
const toasts = { show: async (message: string) => void calls.push(message) } as ToastHelper;

const save = (address: string, name?: string) =>
  FileDownloadHelper.saveInBackground(address, name, 'application/pdf', toasts, (saved) => calls.push(saved));

beforeEach(() => {
  calls.length = 0;
  vi.spyOn(console, 'warn').mockReturnValue();
});

it.each([
  ['docs/My%20Invoice.pdf', 'MyInvoice.pdf'],
  ['50% off?.pdf', '50%off.pdf'],
  ['docs/..%2F..%2Fshop.db', '....shop.db'],
  ['..', 'file_1700'],
  [undefined, 'file_1700'],
])('saves and shares %s with the file name %s', async (given, name) => {
  vi.useFakeTimers({ now: 1700 });
  vi.spyOn(fileTransfer, 'download').mockImplementation(async (_, name) => `file:///cache/${name}`);
  const share = vi.spyOn(shareSheet, 'open').mockRejectedValue(new Error('Share canceled'));
  await save('https://zorvani.test/x', given);
  expect(calls).toEqual([true]);
  expect(share).toHaveBeenCalledWith({ title: name, text: name, url: `file:///cache/${name}` });
});

it('shows an error for a missing URL and after a failed download', async () => {
  const download = vi.spyOn(fileTransfer, 'download').mockRejectedValue(new Error('HTTP error: 404'));
  await save('');
  expect(calls.splice(0)).toEqual([false, 'Invalid download URL']);
  expect(download).not.toHaveBeenCalled();
  await save('https://zorvani.test/x');
  expect(calls).toEqual([false, 'File download error!']);
});

it('downloads a file by HTTPS, also if its URL begins with http://', async () => {
  const download = vi.spyOn(fileTransfer, 'download').mockResolvedValue('file:///cache/x');
  vi.spyOn(shareSheet, 'open').mockResolvedValue();
  const { serverUrl } = AppConfig;
  AppConfig.serverUrl = 'https://app.shop.test/rest/';
  await save('http://www.zorvani.test/customer/downTicket.do?id=7');
  AppConfig.serverUrl = serverUrl;
  expect(download.mock.lastCall![0]).toBe('https://www.zorvani.test/customer/downTicket.do?id=7');
});

describe('headersFor() sends login and key only to the shop', () => {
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
  ])('%s: %s', (address, trusted) => {
    ClientInfo.instance.loginInfo = 'token';
    const secrets = ['zv-key', 'zv-lang', 'app-version', 'loginInfo'];
    expect(Object.keys(headersFor(address, '*/*', '3.2.1'))).toEqual(['Accept', ...(trusted ? secrets : [])]);
  });
});

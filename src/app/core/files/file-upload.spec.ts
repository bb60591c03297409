import { fileTransfer } from '../../platform/file-transfer';
import { cacheFolder } from '../../platform/files';
import { AppConfig } from '../app-config';
import { FileUpload } from './file-upload';

const upload = (imageData = '/photos/bead.jpg') => FileUpload.uploadFile({ imageData, uploadUrl: 'https://shop/up' });

beforeEach(() => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
});

it.each([
  ['bead.jpg', 'bead.jpg'],
  ['bead.jpg\r\n', 'bead.jpg'],
  ['"bead.jpg"', 'bead.jpg'],
  ['{"response":"\\"bead.jpg\\"","data":"other"}', 'bead.jpg'],
  ['{"response":"bead.jpg"}', 'bead.jpg'],
  ['{"response":"","data":"bead.jpg"}', 'bead.jpg'],
  ['{"key":"bead.jpg"}', 'bead.jpg'],
  ['{"state":-1}', ''],
  ['null', ''],
  ['<!doctype html><title>Welcome</title>', ''],
])('reads the file name from the response %s', async (response, name) => {
  vi.spyOn(fileTransfer, 'upload').mockResolvedValue(response);
  expect(await upload()).toEqual({ success: true, response: name });
});

it('returns errors instead of throwing them', async () => {
  vi.spyOn(fileTransfer, 'upload').mockRejectedValue({ code: 'OS-PLUG-FLTR-0010', message: 'HTTP error: 500' });
  expect(await upload()).toEqual({ success: false, error: 'HTTP error: 500' });
});

it('saves a picture in the cache before it uploads it', async () => {
  vi.useFakeTimers({ now: 1700 });
  const write = vi.spyOn(cacheFolder, 'write').mockResolvedValue('file:///cache/x');
  const post = vi.spyOn(fileTransfer, 'upload').mockResolvedValue('x');
  await upload('data:image/jpeg;base64,QUJD');
  expect(write).toHaveBeenCalledWith('photo_1700.jpg', 'QUJD');
  const headers = { 'zv-key': AppConfig.zvKey, 'zv-lang': 'en', 'zv-appfilter': '' };
  expect(post).toHaveBeenCalledWith('https://shop/up', 'file:///cache/x', headers);
});

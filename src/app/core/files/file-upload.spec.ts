import { AppConfig } from '../app-config';
import { FileUpload } from './file-upload';

const phone = vi.hoisted(() => ({ writeFile: vi.fn(), uploadFile: vi.fn() }));
vi.mock('@capacitor/filesystem', () => ({ Filesystem: phone, Directory: { Cache: 'CACHE' } }));
vi.mock('@capacitor/file-transfer', () => ({ FileTransfer: phone }));

const upload = (imageData = '/photos/bead.jpg') => FileUpload.uploadFile({ imageData, uploadUrl: 'https://shop/up' });

it.each([
  ['bead.jpg', 'bead.jpg'],
  ['"bead.jpg"', 'bead.jpg'],
  ['{"response":"\\"bead.jpg\\"","data":"other"}', 'bead.jpg'],
  ['{"response":"bead.jpg"}', 'bead.jpg'],
  ['{"response":"","data":"bead.jpg"}', 'bead.jpg'],
  ['{"key":"bead.jpg"}', 'bead.jpg'],
  ['{"state":-1}', ''],
  ['null', ''],
])('finds the name in the answer %s', async (response, name) => {
  phone.uploadFile.mockResolvedValue({ responseCode: '200', response });
  expect(await upload()).toEqual({ success: true, response: name });
});

it('takes nothing but a success for a success', async () => {
  phone.uploadFile.mockResolvedValue({ responseCode: '302', response: '<html>Sign in</html>' });
  expect(await upload()).toEqual({ success: false, error: 'The server answered 302.' });
  phone.uploadFile.mockRejectedValue({ code: 'OS-PLUG-FLTR-0010', message: 'HTTP error: 500' });
  expect(await upload()).toEqual({ success: false, error: 'HTTP error: 500' });
});

it('uploads a picture from memory by way of the cache', async () => {
  vi.useFakeTimers({ now: 1700 });
  phone.writeFile.mockImplementation(async ({ path }) => ({ uri: `file:///cache/${path}` }));
  phone.uploadFile.mockResolvedValue({ responseCode: '200', response: 'x' });
  await upload('data:image/jpeg;base64,QUJD');
  expect(phone.writeFile).toHaveBeenCalledWith({ path: 'photo_1700.jpg', data: 'QUJD', directory: 'CACHE' });
  expect(phone.uploadFile).toHaveBeenLastCalledWith({
    url: 'https://shop/up',
    path: 'file:///cache/photo_1700.jpg',
    headers: { 'zv-key': AppConfig.zvKey, 'zv-lang': 'en', 'zv-appfilter': '' },
  });
});

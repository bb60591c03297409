import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { AppConfig } from '../../core/app-config';
import { FileUpload, FileUploadResult } from '../../core/files/file-upload';
import { ToastHelper } from '../../core/toast-helper';
import { ImageSearchUpload } from './image-search-upload';

const UPLOAD_FAILED = 'Image upload failed, please try again later.';

const loading = { present: vi.fn(), dismiss: vi.fn() } as unknown as HTMLIonLoadingElement;
const loadingCtrl = { create: async () => loading } as unknown as LoadingController;
const navigateForward = vi.fn();
const navCtrl = { navigateForward } as unknown as NavController;
let messages: string[];
const toasts = { show: async (message: string) => void messages.push(message) } as ToastHelper;

beforeEach(() => {
  vi.useFakeTimers({ now: 1700 });
  vi.clearAllMocks();
  navigateForward.mockResolvedValue(true);
  messages = [];
});

const mockUpload = (result: FileUploadResult) => vi.spyOn(FileUpload, 'uploadFile').mockResolvedValue(result);

it('uploads a picture, and opens its results under a unique URL', async () => {
  const upload = mockUpload({ success: true, response: 'key-1' });
  await ImageSearchUpload.open('data:image/jpeg;base64,QUJD', loadingCtrl, navCtrl, toasts);
  expect(upload).toHaveBeenCalledWith({
    imageData: 'data:image/jpeg;base64,QUJD',
    uploadUrl: `${AppConfig.serverUrl}product/uploadSearchImg?fileName=photo_1700.jpg`,
    fileName: 'photo_1700.jpg',
  });
  expect(navigateForward).toHaveBeenCalledWith(['/img-search-list', 1700], { queryParams: { key: 'key-1' } });
  expect(loading.dismiss).toHaveBeenCalled();
  expect(messages).toEqual([]);
});

it.each<[string, FileUploadResult]>([
  ['no key', { success: true, response: '' }],
  ['an error', { success: false, error: 'HTTP error: 500' }],
])('shows an error and stays on the page after %s', async (_what, result) => {
  mockUpload(result);
  await ImageSearchUpload.open('data:,', loadingCtrl, navCtrl, toasts);
  expect(await ImageSearchUpload.openResult('data:,', loading, navCtrl, toasts, 'crop.jpg')).toBe('');
  expect(messages).toEqual([UPLOAD_FAILED, UPLOAD_FAILED]);
  expect(loading.dismiss).toHaveBeenCalledTimes(2);
  expect(navigateForward).not.toHaveBeenCalled();
});

it('openResult() uploads a part of a picture, and keeps the loading indicator open', async () => {
  const upload = mockUpload({ success: true, response: 'key-2' });
  expect(await ImageSearchUpload.openResult('data:,', loading, navCtrl, toasts, 'a b.jpg')).toBe('key-2');
  expect(upload.mock.lastCall![0].uploadUrl).toContain('product/uploadSearchImg?cropped=1&fileName=a%20b.jpg');
  expect(loading.dismiss).not.toHaveBeenCalled();
});

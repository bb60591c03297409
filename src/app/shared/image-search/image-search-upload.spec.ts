import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { AppConfig } from '../../core/app-config';
import { FileUpload, FileUploadResult } from '../../core/files/file-upload';
import { ToastHelper } from '../../core/toast-helper';
import { ImageSearchUpload } from './image-search-upload';

const SORRY = 'Image upload failed, please try again later.';

const loading = { present: vi.fn(), dismiss: vi.fn() } as unknown as HTMLIonLoadingElement;
const loadings = { create: async () => loading } as unknown as LoadingController;
const navigateForward = vi.fn();
const navCtrl = { navigateForward } as unknown as NavController;
let told: string[];
const toasts = { show: async (message: string) => void told.push(message) } as ToastHelper;

beforeEach(() => {
  vi.useFakeTimers({ now: 1700 });
  vi.clearAllMocks();
  navigateForward.mockResolvedValue(true);
  told = [];
});

const response = (result: FileUploadResult) => vi.spyOn(FileUpload, 'uploadFile').mockResolvedValue(result);

it('opens the results of a picture under an address of their own', async () => {
  const upload = response({ success: true, response: 'key-1' });
  await ImageSearchUpload.open('data:image/jpeg;base64,QUJD', loadings, navCtrl, toasts);
  expect(upload).toHaveBeenCalledWith({
    imageData: 'data:image/jpeg;base64,QUJD',
    uploadUrl: `${AppConfig.serverUrl}product/uploadSearchImg?fileName=photo_1700.jpg`,
    fileName: 'photo_1700.jpg',
  });
  expect(navigateForward).toHaveBeenCalledWith(['/img-search-list', 1700], { queryParams: { key: 'key-1' } });
  expect(loading.dismiss).toHaveBeenCalled();
  expect(told).toEqual([]);
});

it.each<[string, FileUploadResult]>([
  ['no key', { success: true, response: '' }],
  ['a failure', { success: false, error: 'HTTP error: 500' }],
])('says sorry and stays after %s', async (_what, result) => {
  response(result);
  await ImageSearchUpload.open('data:,', loadings, navCtrl, toasts);
  expect(await ImageSearchUpload.openResult('data:,', loading, navCtrl, toasts, 'crop.jpg')).toBe('');
  expect(told).toEqual([SORRY, SORRY]);
  expect(loading.dismiss).toHaveBeenCalledTimes(2);
  expect(navigateForward).not.toHaveBeenCalled();
});

it('leaves the indicator up while the page of results searches with the key of a crop', async () => {
  const upload = response({ success: true, response: 'key-2' });
  expect(await ImageSearchUpload.openResult('data:,', loading, navCtrl, toasts, 'a b.jpg')).toBe('key-2');
  expect(upload.mock.lastCall![0].uploadUrl).toContain('product/uploadSearchImg?cropped=1&fileName=a%20b.jpg');
  expect(loading.dismiss).not.toHaveBeenCalled();
});

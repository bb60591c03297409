import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { AppConfig } from '../../core/app-config';
import { FileUpload } from '../../core/files/file-upload';
import { ToastHelper } from '../../core/toast-helper';
import { TrackPosition } from '../../core/tracking/codes';

export class ImageSearchUpload {
  /** Where the photo search was started, for tracking. */
  static position?: TrackPosition;

  /**
   * Uploads a whole picture with a loading indicator, and opens the results. Shows a toast after an error. The services are
   * arguments, since the camera modal is closed before the upload ends.
   */
  static async open(
    dataUrl: string,
    loadingCtrl: LoadingController,
    navCtrl: NavController,
    toasts: ToastHelper,
  ): Promise<void> {
    const loading = await loadingCtrl.create({ message: 'Uploading...' });
    void loading.present();
    const key = await upload(dataUrl, `photo_${Date.now()}.jpg`);
    await loading.dismiss();
    if (!key) return showFailure(toasts);
    // the number makes the URL unique, so that each search opens a new page
    const page = ['/img-search-list', Date.now()];
    await navCtrl.navigateForward(page, { queryParams: { key, position: this.position } }).catch((error) => {
      console.warn('The results of the photo search could not be opened:', error);
      return showFailure(toasts);
    });
  }

  /**
   * Uploads the cropped part of a picture, and returns the key of the results. Despite its name, opens nothing. After an
   * error, shows a toast, closes the loading indicator, which otherwise stays, and returns "".
   */
  static async openResult(
    dataUrl: string,
    loading: HTMLIonLoadingElement,
    _unused: NavController,
    toasts: ToastHelper,
    fileName: string,
  ): Promise<string> {
    const key = await upload(dataUrl, fileName, 'cropped=1&');
    if (key) return key;
    void showFailure(toasts);
    await loading.dismiss();
    return '';
  }
}

/**
 * Uploads a picture for a photo search. Returns the key of the results, empty or undefined after an error.
 * @param params other query parameters, each followed by "&"
 */
async function upload(dataUrl: string, fileName: string, params = ''): Promise<string | undefined> {
  const path = `product/uploadSearchImg?${params}fileName=${encodeURIComponent(fileName)}`;
  const uploadUrl = AppConfig.serverUrl + path;
  return (await FileUpload.uploadFile({ imageData: dataUrl, uploadUrl, fileName })).response;
}

function showFailure(toasts: ToastHelper): Promise<void> {
  return toasts.show('Image upload failed, please try again later.');
}

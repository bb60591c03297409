import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { AppConfig } from '../../core/app-config';
import { FileUpload } from '../../core/files/file-upload';
import { ToastHelper } from '../../core/toast-helper';
import { TrackPosition } from '../../core/tracking/codes';

/** Sends a picture to the shop, which answers the key that its photo search knows the picture by. */
export class ImageSearchUpload {
  /** Travels to the results of a photo search. */
  static position?: TrackPosition;

  /** Uploads a whole picture and opens the results. It outlives the camera that the picture comes from. */
  static async open(
    picture: string,
    loadings: LoadingController,
    navCtrl: NavController,
    toasts: ToastHelper,
  ): Promise<void> {
    const loading = await loadings.create({ message: 'Uploading...' });
    void loading.present();
    const key = await upload(picture, `photo_${Date.now()}.jpg`);
    await loading.dismiss();
    if (!key) return tellFailure(toasts);
    // a segment of its own makes every search a new page
    const page = ['/img-search-list', Date.now()];
    await navCtrl.navigateForward(page, { queryParams: { key, position: this.position } }).catch((error) => {
      console.warn('The results of the photo search could not be opened:', error);
      return tellFailure(toasts);
    });
  }

  /** Uploads a part of the picture for the page of results, whose loading indicator stays up while it searches on. */
  static async openResult(
    picture: string,
    loading: HTMLIonLoadingElement,
    _navCtrl: NavController,
    toasts: ToastHelper,
    fileName: string,
  ): Promise<string> {
    const key = await upload(picture, fileName, 'cropped=1&');
    if (key) return key;
    void tellFailure(toasts);
    await loading.dismiss();
    return '';
  }
}

async function upload(picture: string, fileName: string, part = ''): Promise<string | undefined> {
  const address = `product/uploadSearchImg?${part}fileName=${encodeURIComponent(fileName)}`;
  const uploadUrl = AppConfig.serverUrl + address;
  return (await FileUpload.uploadFile({ imageData: picture, uploadUrl, fileName })).response;
}

function tellFailure(toasts: ToastHelper): Promise<void> {
  return toasts.show('Image upload failed, please try again later.');
}

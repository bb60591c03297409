import { Camera, CameraResultType, CameraSource, type GalleryPhoto } from '@capacitor/camera';
import { Capacitor } from '@capacitor/core';

export type { GalleryPhoto };

/** What the app may do with camera and photos, and the photos of the library; a browser has files to choose from. */
export const nativePhotos = {
  /** Asks the customer, unless the answer is known. */
  async requestCameraPermission(): Promise<boolean> {
    if ((await Camera.checkPermissions()).camera === 'granted') return true;
    const { camera } = await Camera.requestPermissions({ permissions: ['camera'] });
    // the phone's own dialog has to be gone before the camera starts
    await new Promise((resolve) => setTimeout(resolve, 300));
    return camera === 'granted';
  },

  /** Asks the customer, who may also open only some of the photos to the app. */
  async requestLibraryPermission(): Promise<boolean> {
    const allowed = ['granted', 'limited'];
    if (allowed.includes((await Camera.checkPermissions()).photos)) return true;
    return allowed.includes((await Camera.requestPermissions({ permissions: ['photos'] })).photos);
  },

  // The plugin has a newer way to pick photos, but only the two calls below always answer upright JPEG pictures.

  /** One photo of the library as a data address. Fails when the customer closes the library. */
  async pickPhoto(): Promise<string | undefined> {
    const { base64String } = await Camera.getPhoto({
      source: CameraSource.Photos,
      resultType: CameraResultType.Base64,
      quality: 90,
    });
    return base64String && `data:image/jpeg;base64,${base64String}`;
  },

  /** Several photos of the library, to be read one by one. Not every phone keeps to the limit. */
  async pickPhotos(limit: number, quality = 80): Promise<GalleryPhoto[]> {
    return (await Camera.pickImages({ limit, quality })).photos;
  },

  /** The content of a picked photo as a data address. */
  async readAsDataUrl({ webPath, path }: GalleryPhoto): Promise<string> {
    const answer = await fetch(webPath || Capacitor.convertFileSrc(path!));
    if (!answer.ok) throw new Error(`The phone did not give the photo: ${answer.status}`);
    const file = await answer.blob();
    return new Promise((resolve, reject) => {
      const reader = new FileReader();
      reader.onload = () => resolve(reader.result as string);
      reader.onerror = () => reject(reader.error);
      reader.readAsDataURL(file);
    });
  },
};

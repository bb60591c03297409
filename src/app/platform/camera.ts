import { Camera, CameraResultType, CameraSource, type GalleryPhoto } from '@capacitor/camera';
import { Capacitor } from '@capacitor/core';

export type { GalleryPhoto };

/** Permissions for camera and photos, and the photos of the phone's library. Browsers use file fields instead. */
export const nativePhotos = {
  /** Returns whether the app may use the camera. Asks for permission if necessary. */
  async requestCameraPermission(): Promise<boolean> {
    if ((await Camera.checkPermissions()).camera === 'granted') return true;
    const { camera } = await Camera.requestPermissions({ permissions: ['camera'] });
    // the phone's dialog must have closed before the camera starts
    await new Promise((resolve) => setTimeout(resolve, 300));
    return camera === 'granted';
  },

  /** Returns whether the app may read photos, perhaps only some. Asks for permission if necessary. */
  async requestLibraryPermission(): Promise<boolean> {
    const allowed = ['granted', 'limited'];
    if (allowed.includes((await Camera.checkPermissions()).photos)) return true;
    return allowed.includes((await Camera.requestPermissions({ permissions: ['photos'] })).photos);
  },

  // The plugin has newer methods to pick photos, but only `getPhoto()` and `pickImages()` always return upright JPEGs.

  /**
   * Lets the customer pick a photo. Returns its data URL, or undefined if the plugin has no data. Fails if they close the
   * library.
   */
  async pickPhoto(): Promise<string | undefined> {
    const { base64String } = await Camera.getPhoto({
      source: CameraSource.Photos,
      resultType: CameraResultType.Base64,
      quality: 90,
    });
    return base64String && `data:image/jpeg;base64,${base64String}`;
  },

  /** Lets the customer pick several photos. Some phones ignore the limit. */
  async pickPhotos(limit: number, quality = 80): Promise<GalleryPhoto[]> {
    return (await Camera.pickImages({ limit, quality })).photos;
  },

  /** Returns the data URL of a photo from `pickPhotos()`. */
  async readAsDataUrl({ webPath, path }: GalleryPhoto): Promise<string> {
    const response = await fetch(webPath || Capacitor.convertFileSrc(path!));
    if (!response.ok) throw new Error(`The phone did not give the photo: ${response.status}`);
    const file = await response.blob();
    return new Promise((resolve, reject) => {
      const reader = new FileReader();
      reader.onload = () => resolve(reader.result as string);
      reader.onerror = () => reject(reader.error);
      reader.readAsDataURL(file);
    });
  },
};

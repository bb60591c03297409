import { AppConfig } from '../../core/app-config';
import { FileUpload } from '../../core/files/file-upload';

export interface Photo {
  dataUrl: string;
  /** Chosen by the app for the upload. */
  fileName?: string;
  /** Given by the server. Missing until the photo is uploaded. */
  imgName?: string;
  hasFailed?: boolean;
}

export type UploadedPhoto = Photo & Required<Pick<Photo, 'fileName' | 'imgName'>>;

/** Photos of a form, uploaded as soon as they are added. */
export class PhotoUploads<T extends Photo = Photo> {
  entries: T[] = [];

  constructor(
    /** Path and query of the upload endpoint, up to the file name. */
    private readonly path: string,
    private readonly maxCount: () => number,
    private readonly onUploadFailed: (photo: T) => void,
  ) {}

  get remainingCount(): number {
    return this.maxCount() - this.entries.length;
  }

  get isUploading(): boolean {
    return this.entries.some(({ imgName, hasFailed }) => !imgName && !hasFailed);
  }

  get uploaded(): (T & UploadedPhoto)[] {
    return this.entries.filter((photo): photo is T & UploadedPhoto => !!photo.imgName);
  }

  /**
   * Adds as many of the photos as are allowed, and uploads them. Returns how many were uploaded and not removed meanwhile.
   */
  async add(photos: T[]): Promise<number> {
    const added = photos.slice(0, this.remainingCount);
    this.entries = [...this.entries, ...added];
    await this.uploadAll(added);
    return this.uploaded.filter((photo) => added.includes(photo)).length;
  }

  /** Uploads the failed photos again. Returns whether all photos are uploaded now. */
  async retryFailed(): Promise<boolean> {
    const failed = this.entries.filter(({ hasFailed }) => hasFailed);
    for (const photo of failed) photo.hasFailed = false;
    await this.uploadAll(failed);
    return this.uploaded.length === this.entries.length;
  }

  remove(...photos: T[]): void {
    this.entries = this.entries.filter((photo) => !photos.includes(photo));
  }

  /** Uploads the photos one after the other, even if one fails. Skips those removed meanwhile. */
  private async uploadAll(photos: T[]): Promise<void> {
    for (const [i, photo] of photos.entries()) {
      if (this.entries.includes(photo)) await this.upload(photo, i);
    }
  }

  /**
   * Uploads a photo, and stores its file name and the name that the server has given it. After an error, marks it as failed
   * and calls `onUploadFailed`, unless it was removed meanwhile.
   * @param index part of the file name
   */
  private async upload(photo: T, index: number): Promise<void> {
    const fileName = `photo_${Date.now()}_${index}.jpg`;
    const uploadUrl = AppConfig.serverUrl + this.path + fileName;
    const { success, response } = await FileUpload.uploadFile({ imageData: photo.dataUrl, uploadUrl, fileName });
    if (success && response) Object.assign(photo, { fileName, imgName: response });
    else if (this.entries.includes(photo)) {
      photo.hasFailed = true;
      this.onUploadFailed(photo);
    }
  }
}

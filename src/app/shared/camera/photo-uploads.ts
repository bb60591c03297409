import { AppConfig } from '../../core/app-config';
import { FileUpload } from '../../core/files/file-upload';

/** A photo on its way to the shop. */
export interface Photo {
  /** A data address. */
  dataUrl: string;
  fileName?: string;
  /** The shop's name for it; missing until it has arrived. */
  imgName?: string;
  hasFailed?: boolean;
}

/** A photo that the shop has. */
export type UploadedPhoto = Photo & Required<Pick<Photo, 'fileName' | 'imgName'>>;

/** The photos of a form. Each is uploaded at once; the form says what becomes of one that did not arrive. */
export class PhotoUploads<T extends Photo = Photo> {
  entries: T[] = [];

  constructor(
    /** Where they go: the path and query of an endpoint, up to the file's name. */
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

  /** Answers how many have arrived and are still wanted. */
  async add(photos: T[]): Promise<number> {
    const added = photos.slice(0, this.remainingCount);
    this.entries = [...this.entries, ...added];
    await this.uploadAll(added);
    return this.uploaded.filter((photo) => added.includes(photo)).length;
  }

  /** Once more, for those that did not arrive. Answers whether the shop has all of them now. */
  async retryFailed(): Promise<boolean> {
    const missing = this.entries.filter(({ hasFailed }) => hasFailed);
    for (const photo of missing) photo.hasFailed = false;
    await this.uploadAll(missing);
    return this.uploaded.length === this.entries.length;
  }

  remove(...photos: T[]): void {
    this.entries = this.entries.filter((photo) => !photos.includes(photo));
  }

  private async uploadAll(photos: T[]): Promise<void> {
    for (const [i, photo] of photos.entries()) {
      // one that the customer has taken away meanwhile need not arrive
      if (this.entries.includes(photo)) await this.upload(photo, i);
    }
  }

  private async upload(photo: T, place: number): Promise<void> {
    const fileName = `photo_${Date.now()}_${place}.jpg`;
    const uploadUrl = AppConfig.serverUrl + this.path + fileName;
    const { success, response } = await FileUpload.uploadFile({ imageData: photo.dataUrl, uploadUrl, fileName });
    if (success && response) Object.assign(photo, { fileName, imgName: response });
    else if (this.entries.includes(photo)) {
      photo.hasFailed = true;
      this.onUploadFailed(photo);
    }
  }
}

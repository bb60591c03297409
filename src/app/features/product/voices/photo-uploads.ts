import { AppConfig } from '../../../core/app-config';
import { FileUpload } from '../../../core/files/file-upload';

/** What the shop may show of a customer's work at a time. */
export const MOST_PHOTOS = 5;

/** A photo on its way to the shop, with what the customer says about it. */
export interface PhotoEntry {
  /** A data address. */
  picture: string;
  /** The shop's name for it; missing while it is under way. */
  imgName?: string;
  /** 0 as long as nothing was chosen. */
  category: number;
  otherMaterials: string;
}

/** The photos of a form. Each is uploaded at once, and one that the shop doesn't take leaves the form again. */
export class PhotoUploads {
  entries: PhotoEntry[] = [];

  constructor(private readonly failed: () => void) {}

  get room(): number {
    return MOST_PHOTOS - this.entries.length;
  }

  get isUploading(): boolean {
    return this.entries.some(({ imgName }) => !imgName);
  }

  /** Answers how many have arrived. */
  async add(pictures: string[]): Promise<number> {
    const added = pictures
      .slice(0, this.room)
      .map((picture): PhotoEntry => ({ picture, category: 0, otherMaterials: '' }));
    this.entries = [...this.entries, ...added];
    for (const [i, entry] of added.entries()) {
      // one that the customer has taken away meanwhile need not arrive
      if (this.entries.includes(entry)) await this.upload(entry, i);
    }
    return added.filter(({ imgName }) => imgName).length;
  }

  remove(entry: PhotoEntry): void {
    this.entries = this.entries.filter((other) => other !== entry);
  }

  private async upload(entry: PhotoEntry, place: number): Promise<void> {
    const fileName = `photo_${Date.now()}_${place}.jpg`;
    const uploadUrl = `${AppConfig.serverUrl}payment/uploadImg?fileName=${fileName}&customerShow=1`;
    const { success, response } = await FileUpload.uploadFile({ imageData: entry.picture, uploadUrl, fileName });
    if (success && response) entry.imgName = response;
    else if (this.entries.includes(entry)) {
      this.remove(entry);
      this.failed();
    }
  }
}

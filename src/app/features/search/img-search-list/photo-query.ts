import { ImageSearchInfo } from '../../../core/records/image-search';

/** What a photo search looks for. */
export interface PhotoQuery {
  key: string;
  imgName?: string;
  /** The key of the photo that the picture is a part of. */
  hostGraphKey?: string;
  segmentationIndex?: number;
  sort: number;
  /** Narrows what was found. */
  text?: string;
}

/** A picture that can be searched by. */
export interface SearchPicture {
  /** Base64 text. */
  content: string;
  query: Partial<PhotoQuery>;
}

/** A search by a picture alone takes nothing over from the one before but the order. */
export const byPicture = (query: Partial<PhotoQuery>): Partial<PhotoQuery> => ({
  imgName: undefined,
  hostGraphKey: undefined,
  segmentationIndex: undefined,
  text: undefined,
  ...query,
});

export const objectPart = ({ key, imageName, content }: ImageSearchInfo, hostGraphKey: string): SearchPicture => ({
  content,
  query: byPicture({ key, imgName: imageName, hostGraphKey }),
});

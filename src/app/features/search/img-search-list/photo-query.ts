import { ImageSearchInfo } from '../../../core/records/image-search';

/** Query of a search by a photo, an object in it or a cropped part. */
export interface PhotoQuery {
  /** The server's key of the picture. */
  key: string;
  imgName?: string;
  /** Key of the photo that contains the picture. */
  photoKey?: string;
  /** Only for a segment, a part that the server has cropped. */
  segmentIndex?: number;
  sort: number;
  /** Keyword to search for within the results. */
  text?: string;
}

/** A picture that the customer can search by. */
export interface SearchPicture {
  /** The picture as Base64 text. */
  content: string;
  query: Partial<PhotoQuery>;
}

/** Returns the argument of `updateQuery()` for another picture. Clears the keyword, but keeps the sort order. */
export const pictureQuery = (query: Partial<PhotoQuery>): Partial<PhotoQuery> => ({
  imgName: undefined,
  photoKey: undefined,
  segmentIndex: undefined,
  text: undefined,
  ...query,
});

export const toSearchPicture = ({ key, imageName, content }: ImageSearchInfo, photoKey: string): SearchPicture => ({
  content,
  query: pictureQuery({ key, imgName: imageName, photoKey }),
});

import { ImageSearchInfo } from '../../../core/records/image-search';

/** Query of a search by a photo, an object in it or a cropped part. */
export interface PhotoQuery {
  /** The server's key of the picture. */
  key: string;
  imgName?: string;
  /** Key of the photo that contains the picture. */
  hostGraphKey?: string;
  /** Index of the part, if the server has cropped it. */
  segmentationIndex?: number;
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

/** Returns the query for another picture. `updateQuery()` then only keeps the sort order of the previous query. */
export const pictureQuery = (query: Partial<PhotoQuery>): Partial<PhotoQuery> => ({
  imgName: undefined,
  hostGraphKey: undefined,
  segmentationIndex: undefined,
  text: undefined,
  ...query,
});

export const toSearchPicture = ({ key, imageName, content }: ImageSearchInfo, hostGraphKey: string): SearchPicture => ({
  content,
  query: pictureQuery({ key, imgName: imageName, hostGraphKey }),
});

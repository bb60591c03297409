import { ImageSearchInfo } from '../../../core/records/image-search';

export interface PhotoQuery {
  key: string;
  imgName?: string;
  /** Key of the photo that contains the picture. */
  hostGraphKey?: string;
  segmentationIndex?: number;
  sort: number;
  /** Keyword to search for within the results. */
  text?: string;
}

export interface SearchPicture {
  /** The picture as Base64 text. */
  content: string;
  query: Partial<PhotoQuery>;
}

/** Returns the change of the query for a search by another picture. Only the sort order of the previous search stays. */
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

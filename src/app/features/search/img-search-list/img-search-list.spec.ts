import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { ImageSearchInfo, ImageSearchResult } from '../../../core/records/image-search';
import { ProductRest } from '../../../core/rest/product-rest';
import { generateBase64WithMinSize } from './crop-picture';
import { ImgSearchListPage } from './img-search-list.page';

const object = (name: string): ImageSearchInfo => ({ key: `${name}-key`, imageName: `${name}.jpg`, content: name });

const createResult = (content: string, ...objects: string[]): ImageSearchResult => ({
  page: { datas: [], page: 1, size: 20, total: 0 },
  imageName: `${content}.png`,
  content,
  searchGraphMatch: {
    imageSearchInfoList: objects.map(object),
    segmentationImage: ['left', 'right'],
    hostGraphImgName: 'host.png',
  },
});

it.each([
  ['a list', ['left', 'right']],
  ['a record', { 0: 'left', 1: 'right' }],
])('searches by the photo, its objects, its parts (%s), and a keyword within the results', async (_, segments) => {
  const snapshot = { queryParamMap: convertToParamMap({ key: 'photo-key' }) };
  const data = { key: 'cut-key', fileName: 'photo_1.jpg' };
  const modal = { present: async () => undefined, onWillDismiss: async () => ({ data }) };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideIonicAngular(),
      { provide: ActivatedRoute, useValue: { snapshot } },
      { provide: ModalController, useValue: { create: async () => modal } },
    ],
  });
  const result = createResult('photo', 'ring');
  result.searchGraphMatch.segmentationImage = segments;
  const search = vi.spyOn(ProductRest.prototype, 'productImageSearch').mockReturnValue(of(result));
  const page = TestBed.runInInjectionContext(() => new ImgSearchListPage());
  const lastRequest = () => search.mock.lastCall;
  const shownPictures = () => [page.selected, ...page.others].map((picture) => picture?.content);
  const choose = (content: string) => page.choose(page.others.find((picture) => picture.content === content)!);

  page.pager.next();
  expect(lastRequest()).toEqual(['photo-key', 1, undefined, undefined, undefined, 8, undefined]);
  expect(shownPictures()).toEqual(['photo', 'ring', 'left', 'right']);

  page.keyWord = 'gold';
  page.changeSort(4);
  expect(lastRequest()).toEqual(['photo-key', 1, 'photo.png', undefined, undefined, 4, 'gold']);

  choose('ring');
  expect(lastRequest()).toEqual(['ring-key', 1, 'ring.jpg', 'photo-key', undefined, 4, undefined]);
  expect([page.keyWord, shownPictures()]).toEqual(['', ['ring', 'photo', 'left', 'right']]);

  choose('right');
  expect(lastRequest()).toEqual(['photo-key', 1, 'host.png', undefined, 1, 4, undefined]);
  choose('photo');
  expect(lastRequest()).toEqual(['photo-key', 1, 'photo.png', undefined, undefined, 4, undefined]);

  for (const [objects, parts] of [
    [['star'], ['star', 'photo', 'left', 'right']],
    [[], ['cut', 'photo', 'left', 'right']],
  ]) {
    search.mockReturnValue(of(createResult('cut', ...objects)));
    await page.crop();
    expect(lastRequest()).toEqual(['cut-key', 1, 'photo_1.jpg', 'photo-key', undefined, 4, undefined]);
    expect(shownPictures()).toEqual(parts);
  }
});

describe('generateBase64WithMinSize', () => {
  /** Replaces canvases by ones that draw nothing and return pictures with this number of bytes per pixel. */
  function mockCanvas(bytes: number) {
    const drawnSizes: string[] = [];
    const create = document.createElement.bind(document);
    vi.spyOn(document, 'createElement').mockImplementation((tag: string) => {
      if (tag !== 'canvas') return create(tag);
      const canvas = { width: 0, height: 0, getContext: () => ({ drawImage: () => undefined }) };
      const toDataURL = (_type: string, quality: number) => {
        drawnSizes.push(`${canvas.width} x ${canvas.height}, ${quality}`);
        return 'x'.repeat(/* prefix */ 23 + Math.ceil((canvas.width * canvas.height * bytes) / 0.75));
      };
      return Object.assign(canvas, { toDataURL }) as unknown as HTMLElement;
    });
    return drawnSizes;
  }

  it.each([
    ['draws a large region once', [200, 100], 1, ['200 x 100, 0.95']],
    [
      'enlarges a small region until it has the minimum size',
      [50, 75],
      1,
      ['50 x 75, 0.95', '75 x 113, 1', '113 x 170, 1'],
    ],
    ['shrinks a region that is larger than the largest canvas', [8192, 100], 1, ['4096 x 50, 0.95']],
    [
      'stops to enlarge a region of one colour at the largest canvas',
      [1500, 1],
      0,
      ['1500 x 1, 0.95', '2250 x 2, 1', '3375 x 3, 1'],
    ],
    ['returns an empty text for an empty region', [0, 80], 1, []],
  ])('%s', (_, [x2, y2], bytes, expected) => {
    const drawnSizes = mockCanvas(bytes);
    const picture = generateBase64WithMinSize({} as HTMLImageElement, { x1: 0, y1: 0, x2, y2 });
    expect([drawnSizes, !!picture]).toEqual([expected, expected.length > 0]);
  });
});

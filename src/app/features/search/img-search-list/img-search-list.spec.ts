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

const answer = (content: string, ...objects: string[]): ImageSearchResult => ({
  page: { datas: [], page: 1, size: 20, total: 0 },
  imageName: `${content}.png`,
  content,
  searchGraphMatch: {
    imageSearchInfoList: objects.map(object),
    segmentationImage: ['left', 'right'],
    hostGraphImgName: 'host.png',
  },
});

it('searches by the photo, by what is in it, and within what it found', async () => {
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
  const search = vi.spyOn(ProductRest.prototype, 'productImageSearch').mockReturnValue(of(answer('photo', 'ring')));
  const page = TestBed.runInInjectionContext(() => new ImgSearchListPage());
  const asked = () => search.mock.lastCall;
  const shown = () => [page.selected, ...page.others].map((part) => part?.content);
  const choose = (content: string) => page.choose(page.others.find((part) => part.content === content)!);

  page.pager.next();
  expect(asked()).toEqual(['photo-key', 1, undefined, undefined, undefined, 8, undefined]);
  expect(shown()).toEqual(['photo', 'ring', 'left', 'right']);

  page.keyWord = 'gold';
  page.changeSort(4);
  expect(asked()).toEqual(['photo-key', 1, 'photo.png', undefined, undefined, 4, 'gold']);

  choose('ring');
  expect(asked()).toEqual(['ring-key', 1, 'ring.jpg', 'photo-key', undefined, 4, undefined]);
  expect([page.keyWord, shown()]).toEqual(['', ['ring', 'photo', 'left', 'right']]);

  choose('right');
  expect(asked()).toEqual(['photo-key', 1, 'host.png', undefined, 1, 4, undefined]);
  choose('photo');
  expect(asked()).toEqual(['photo-key', 1, 'photo.png', undefined, undefined, 4, undefined]);

  for (const [objects, parts] of [
    [['star'], ['star', 'photo', 'left', 'right']],
    [[], ['cut', 'photo', 'left', 'right']],
  ]) {
    search.mockReturnValue(of(answer('cut', ...objects)));
    await page.crop();
    expect(asked()).toEqual(['cut-key', 1, 'photo_1.jpg', 'photo-key', undefined, 4, undefined]);
    expect(shown()).toEqual(parts);
  }
});

describe('a part cut out of a photo', () => {
  /** Draws nothing, and weighs so many bytes for each pixel. */
  function weigh(bytes: number) {
    const drawn: string[] = [];
    const create = document.createElement.bind(document);
    vi.spyOn(document, 'createElement').mockImplementation((tag: string) => {
      if (tag !== 'canvas') return create(tag);
      const canvas = { width: 0, height: 0, getContext: () => ({ drawImage: () => undefined }) };
      const toDataURL = (_type: string, quality: number) => {
        drawn.push(`${canvas.width} x ${canvas.height}, ${quality}`);
        return 'x'.repeat(23 + Math.ceil((canvas.width * canvas.height * bytes) / 0.75));
      };
      return Object.assign(canvas, { toDataURL }) as unknown as HTMLElement;
    });
    return drawn;
  }

  it.each([
    ['large enough', [200, 100], 1, ['200 x 100, 0.95']],
    ['small', [50, 75], 1, ['50 x 75, 0.95', '75 x 113, 1', '113 x 170, 1']],
    ['larger than a phone can draw', [8192, 100], 1, ['4096 x 50, 0.95']],
    ['of one colour', [1500, 1], 0, ['1500 x 1, 0.95', '2250 x 2, 1', '3375 x 3, 1']],
    ['without any width', [0, 80], 1, []],
  ])('%s', (_, [x2, y2], bytes, expected) => {
    const drawn = weigh(bytes);
    const picture = generateBase64WithMinSize({} as HTMLImageElement, { x1: 0, y1: 0, x2, y2 });
    expect([drawn, !!picture]).toEqual([expected, expected.length > 0]);
  });
});

import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { map, Observable, tap } from 'rxjs';
import { rejectEmpty } from '../../../core/http/http-error';
import { ImageSearchResult } from '../../../core/records/image-search';
import { ProductCard } from '../../../core/records/product-card';
import { ProductRest } from '../../../core/rest/product-rest';
import { openHelpPage } from '../../../core/util/help-page';
import { BasePage } from '../../../shared/base/base-page';
import { ListPage, readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { ListToolsComponent } from '../../catalogue/shared/products/list-tools.component';
import { ProductPager } from '../../catalogue/shared/products/product-pager';
import { ProductsComponent } from '../../catalogue/shared/products/products.component';
import { PhotoQuery, pictureQuery, SearchPicture, toSearchPicture } from './photo-query';

const BEST_MATCH_SORT = 8;

/** Products found by a photo. The customer can then search by an object in the photo, by a cropped part or by a keyword. */
@Component({
  selector: 'app-img-search-list',
  imports: [...PAGE_IMPORTS, ListToolsComponent, ProductsComponent],
  templateUrl: './img-search-list.page.html',
  styleUrl: './img-search-list.page.css',
})
export class ImgSearchListPage extends BasePage {
  /** Offered sort orders: keys of `SORT_LABELS`. */
  readonly sortCodes = [BEST_MATCH_SORT, 4, 11, 1, 2];
  readonly dataUrlOf = dataUrlOf;
  /** The whole photo. */
  photo?: SearchPicture;
  /** Text in the search field. */
  keyWord = '';
  /** Picture to search by. At the start and after a crop, undefined until the response has arrived. */
  selected?: SearchPicture;

  /** The server's key of the photo. */
  private readonly key = inject(ActivatedRoute).snapshot.queryParamMap.get('key') ?? '';
  private readonly productRest = inject(ProductRest);
  /** Objects that the server has recognised in the photo. */
  private objects: SearchPicture[] = [];
  /** Parts of the photo that the server has cropped. */
  private segments: SearchPicture[] = [];

  readonly pager = new ProductPager<ProductCard, PhotoQuery>((page, query) => this.loadPage(page, query), {
    key: this.key,
    sort: BEST_MATCH_SORT,
  });

  get isGrid(): boolean {
    return this.clientInfo.listMode === 1;
  }

  /** Other pictures to search by, without copies of the selected one. */
  get others(): SearchPicture[] {
    const pictures = this.photo ? [this.photo, ...this.objects, ...this.segments] : [];
    return pictures.filter(({ content }) => content !== this.selected?.content);
  }

  choose(picture: SearchPicture): void {
    this.searchBy(picture.query, picture);
  }

  /** Lets the customer crop the photo, and searches by the result unless they cancel. */
  async crop(): Promise<void> {
    const { openCrop } = await import('./crop.modal');
    const crop = await openCrop(this.modalCtrl, dataUrlOf(this.photo!));
    if (crop) this.searchBy(pictureQuery({ key: crop.key, imgName: crop.fileName, photoKey: this.key }));
  }

  /** Hides the keyboard, and searches within the results for `keyWord`. Returns false, so that the form isn't submitted. */
  search(box: HTMLInputElement): false {
    box.blur();
    this.pager.updateQuery({ text: this.keyWord });
    return false;
  }

  /** Changes the sort order, and also applies the keyword in the search field. */
  changeSort(sort: number): void {
    this.pager.updateQuery({ sort, text: this.keyWord });
  }

  /** Opens the help page where customers can request a product. */
  requestItem(): void {
    openHelpPage('askForGoods');
  }

  /**
   * Starts a search by another picture, and clears the keyword.
   * @param query from `pictureQuery()`
   * @param selected the picture; if it is missing, the first response provides it
   */
  private searchBy(query: Partial<PhotoQuery>, selected?: SearchPicture): void {
    this.selected = selected;
    this.keyWord = '';
    this.pager.updateQuery(query);
  }

  /** Loads a list page. If `selected` is undefined, also takes the pictures to search by from the response. */
  private loadPage(page: number, query: PhotoQuery): Observable<ListPage<ProductCard>> {
    const { key, imgName, photoKey, segmentIndex, sort, text } = query;
    return this.productRest.productImageSearch(key, page, imgName, photoKey, segmentIndex, sort, text).pipe(
      rejectEmpty(),
      tap((result) => !this.selected && this.onFirstResult(result)),
      map((result) => readPage.fromPageData(result.page)),
    );
  }

  /**
   * Stores the photo, its segments and its objects, and selects the photo. After a crop, only replaces the objects, and
   * selects the first object or else the cropped picture.
   */
  private onFirstResult({ imageName, content, searchGraphMatch }: ImageSearchResult): void {
    this.objects = (searchGraphMatch?.imageSearchInfoList ?? []).map((object) => toSearchPicture(object, this.key));
    // after a crop
    if (this.photo) {
      this.selected = this.objects[0] ?? { content, query: this.pager.query };
      return;
    }
    const { key } = this;
    this.photo = this.selected = { content, query: pictureQuery({ key, imgName: imageName }) };
    this.segments = Object.entries(searchGraphMatch?.segmentationImage ?? {}).map(([index, segment]) => ({
      content: segment,
      query: pictureQuery({ key, imgName: searchGraphMatch.hostGraphImgName, segmentIndex: Number(index) }),
    }));
    // later requests must also contain this name
    this.pager.query.imgName = imageName;
  }
}

const dataUrlOf = ({ content }: SearchPicture) => `data:image/png;base64,${content}`;

/** Routes of the page. */
export const ImgSearchListPageModule: Routes = [{ path: '', component: ImgSearchListPage }];

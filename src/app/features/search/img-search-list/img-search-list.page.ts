import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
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
import { byPicture, objectPart, PhotoQuery, SearchPicture } from './photo-query';

const BEST_MATCH_SORT = 8;

/**
 * What the shop found for a photo. The customer can go on with one thing in it, with a part that the shop or the customer
 * has cut out, or with a word.
 */
@Component({
  selector: 'app-img-search-list',
  imports: [...PAGE_IMPORTS, ListToolsComponent, ProductsComponent],
  templateUrl: './img-search-list.page.html',
  styleUrl: './img-search-list.page.css',
})
export class ImgSearchListPage extends BasePage {
  readonly sortCodes = [BEST_MATCH_SORT, 4, 11, 1, 2];
  readonly pictureOf = pictureOf;
  /** The photo, once the first answer has brought it. */
  whole?: SearchPicture;
  /** What stands in the box, searched for or not. */
  keyWord = '';
  /** What the products on screen look like. Nothing while the next answer is to say it. */
  selected?: SearchPicture;

  @ViewChild(IonContent) private readonly content!: IonContent;

  private readonly key = inject(ActivatedRoute).snapshot.queryParamMap.get('key') ?? '';
  private readonly productRest = inject(ProductRest);
  private objects: SearchPicture[] = [];
  private segments: SearchPicture[] = [];

  readonly pager = new ProductPager<ProductCard, PhotoQuery>((page, asked) => this.load(page, asked), {
    key: this.key,
    sort: BEST_MATCH_SORT,
  });

  get isGrid(): boolean {
    return this.clientInfo.listMode === 1;
  }

  /** Whatever else can be searched by, without what looks the same as the chosen picture. */
  get others(): SearchPicture[] {
    const parts = this.whole ? [this.whole, ...this.objects, ...this.segments] : [];
    return parts.filter(({ content }) => content !== this.selected?.content);
  }

  choose(part: SearchPicture): void {
    this.searchBy(part.query, part);
  }

  async crop(): Promise<void> {
    const { openCrop } = await import('./crop.modal');
    const crop = await openCrop(this.modalCtrl, pictureOf(this.whole!));
    if (crop) this.searchBy(byPicture({ key: crop.key, imgName: crop.fileName, hostGraphKey: this.key }));
  }

  search(box: HTMLInputElement): false {
    // the keyboard would cover what is found
    box.blur();
    this.pager.updateQuery({ text: this.keyWord });
    return false;
  }

  changeSort(sort: number): void {
    this.pager.updateQuery({ sort, text: this.keyWord });
  }

  toTop(): void {
    void this.content.scrollToTop();
  }

  requestItem(): void {
    openHelpPage('askForGoods');
  }

  private searchBy(query: Partial<PhotoQuery>, selected?: SearchPicture): void {
    this.selected = selected;
    this.keyWord = '';
    this.pager.updateQuery(query);
  }

  private load(page: number, asked: PhotoQuery): Observable<ListPage<ProductCard>> {
    const { key, imgName, hostGraphKey, segmentationIndex, sort, text } = asked;
    return this.productRest.productImageSearch(key, page, imgName, hostGraphKey, segmentationIndex, sort, text).pipe(
      rejectEmpty(),
      tap((answer) => !this.selected && this.take(answer)),
      map((answer) => readPage.fromPageData(answer.page)),
    );
  }

  /** Learns what can be searched by from the first answer, and the objects anew from that to a crop. */
  private take({ imageName, content, searchGraphMatch: match }: ImageSearchResult): void {
    this.objects = (match?.imageSearchInfoList ?? []).map((found) => objectPart(found, this.key));
    if (this.whole) {
      this.selected = this.objects[0] ?? { content, query: this.pager.query };
      return;
    }
    const { key } = this;
    this.whole = this.selected = { content, query: byPicture({ key, imgName: imageName }) };
    this.segments = (match?.segmentationImage ?? []).map((segment, segmentationIndex) => ({
      content: segment,
      query: byPicture({ key, imgName: match.hostGraphImgName, segmentationIndex }),
    }));
    this.pager.query.imgName = imageName;
  }
}

const pictureOf = ({ content }: SearchPicture) => `data:image/png;base64,${content}`;

export const ImgSearchListPageModule: Routes = [{ path: '', component: ImgSearchListPage }];

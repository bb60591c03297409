import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { FileDownloadHelper } from '../../../core/files/file-download-helper';
import { InspirationProject, InspirationProjectDetail, InspirationProjectRef } from '../../../core/records/discovery';
import { IndexRest } from '../../../core/rest/index-rest';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { ZvCarouselComponent } from '../../../shared/carousel/carousel.component';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { RowSkeletonComponent } from '../../catalogue/shared/row-skeleton.component';
import { CoverComponent } from '../shared/cover.component';
import { SaveHeartComponent } from '../shared/save-heart.component';
import { ShareInspiration } from '../shared/share-inspiration.service';
import { SUPPLY_RULES, SupplyList } from '../shared/supply-list';
import { SupplyFootComponent, SupplyListComponent } from '../shared/supply-list.component';

const TABS = ['Details', 'Related Projects', 'Tools Needed'];
const TOOLS_TAB = 2;

@Component({
  selector: 'app-discovery-info',
  imports: [
    ...PAGE_IMPORTS,
    CoverComponent,
    LazyImageDirective,
    RowSkeletonComponent,
    SaveHeartComponent,
    SupplyFootComponent,
    SupplyListComponent,
    ZvCarouselComponent,
  ],
  templateUrl: './discovery-info.page.html',
  styleUrl: './discovery-info.page.css',
})
export class DiscoveryInfoPage extends BasePage {
  readonly tabs = TABS;
  /** Index of the selected tab. */
  item = 0;
  projectId: number | string;
  projectName: string;

  readonly materials = new SupplyList(SUPPLY_RULES.project);
  readonly tools = new SupplyList(SUPPLY_RULES.project);
  pictures: (string | undefined)[] = [];
  relatedProjects: InspirationProject[] = [];
  viewedProjects: InspirationProject[] = [];
  readonly detail = new RecordLoader(
    () => this.rest.inspirationDetail(this.projectId, this.clientInfo.currencyId),
    (detail) => this.showDetail(detail),
  );
  isDownloading = false;

  readonly actions = inject(ProductActions);
  private readonly rest = inject(IndexRest);
  private readonly sharing = inject(ShareInspiration);
  @ViewChild(IonContent) private readonly content!: IonContent;

  constructor() {
    super();
    const { projectId, projectName } = inject(ActivatedRoute).snapshot.queryParams;
    this.projectId = projectId;
    // a link may contain only the id
    this.projectName = projectName || 'Inspiration Projects'.zvtranslate();
    this.analytics.setScreenName('Inspiration Projects Details');
    this.onSessionChange(() => this.detail.load('session-changed'));
  }

  get shownSupplies(): SupplyList {
    return this.item === TOOLS_TAB ? this.tools : this.materials;
  }

  ionViewWillEnter(): void {
    this.detail.load('refresh');
  }

  /** Loads another project into this page, and scrolls to the top. */
  showProject({ id, proNameLocal = '' }: InspirationProject): void {
    this.projectId = id;
    this.projectName = proNameLocal;
    this.pictures = [];
    for (const supplies of [this.materials, this.tools]) supplies.setProducts();
    this.detail.load('first-load');
    void this.content.scrollToTop();
  }

  toProjects(): void {
    openPage(this.navCtrl, '/discovery-list');
  }

  share(): void {
    void this.sharing.openShareSheet('Share Inspiration', this.projectName, this.detail.value?.project?.shareUrl);
  }

  /** Downloads the PDF instructions and opens the share sheet for them. */
  download({ id, pdfDownLoadUrl = '' }: InspirationProjectDetail): void {
    if (this.isDownloading) return;
    this.isDownloading = true;
    const name = pdfDownLoadUrl.split('/').pop() || `project_${id ?? 'download'}.pdf`;
    const onDone = () => (this.isDownloading = false);
    void FileDownloadHelper.saveInBackground(pdfDownLoadUrl, name, 'application/pdf', this.toasts, onDone);
  }

  /** Fills the page with the loaded project. */
  private showDetail({
    pics,
    myprods: materials,
    tools,
    relatedProjects,
    viewsProjects: viewedProjects,
  }: InspirationProjectDetail): void {
    const pictures = (pics ?? []).map(({ picPath }) => picPath);
    // for a new array, the carousel would return to the first picture
    if (pictures.join() !== this.pictures.join()) this.pictures = pictures;
    this.materials.setProducts(materials);
    this.tools.setProducts(tools);
    this.relatedProjects = (relatedProjects ?? []).map(toProject);
    this.viewedProjects = (viewedProjects ?? []).map(toProject);
  }
}

/** Renames the fields to those of `InspirationProject`. */
const toProject = ({ proId, mainPicPath, updateTimeLocal, ...project }: InspirationProjectRef): InspirationProject => ({
  ...project,
  id: proId,
  mainImage: mainPicPath,
  updateTime: updateTimeLocal,
});

/** Routes of the page. */
export const DiscoveryInfoPageModule: Routes = [{ path: '', component: DiscoveryInfoPage }];

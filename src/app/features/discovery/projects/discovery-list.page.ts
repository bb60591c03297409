import { Component, inject, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { map } from 'rxjs';
import { InspirationProject } from '../../../core/records/discovery';
import { IndexRest } from '../../../core/rest/index-rest';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { byId, ListPager, readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { ProductSkeletonComponent } from '../../catalogue/shared/product-skeleton.component';
import { CoverComponent } from '../shared/cover.component';

@Component({
  selector: 'app-discovery-list',
  imports: [...PAGE_IMPORTS, CoverComponent, ListFootComponent, ProductSkeletonComponent],
  template: `
    <zv-header cart>{{ 'Inspiration Projects' | zvtranslate }}</zv-header>
    <ion-content>
      <div class="zv-covers">
        @for (project of pager.rows; track project.id) {
          <app-cover [showLikeCount]="true" [project]="project" (openTapped)="open(project)" />
        }
      </div>
      @if (pager.isEmpty) {
        <p class="zv-state">{{ 'No Data' | zvtranslate }}</p>
      } @else {
        <zv-list-foot [pager]="pager"><app-product-skeleton /></zv-list-foot>
      }
    </ion-content>
  `,
})
export class DiscoveryListPage extends BasePage implements OnInit {
  readonly pager = new ListPager<InspirationProject>(
    // all projects: no keyword, tag or category
    (page) => this.rest.inspirationList(undefined, undefined, undefined, page).pipe(map(readPage.fromPageData)),
    byId,
  );
  private readonly rest = inject(IndexRest);

  constructor() {
    super();
    this.analytics.setScreenName('Inspiration Projects');
    this.onSessionChange(() => this.pager.reload('session-changed'));
  }

  ngOnInit(): void {
    this.pager.next();
  }

  open({ id, proNameLocal }: InspirationProject): void {
    openPage(this.navCtrl, '/discovery-info', { projectId: id, projectName: proNameLocal });
  }
}

/** Routes of the page. */
export const DiscoveryListPageModule: Routes = [{ path: '', component: DiscoveryListPage }];

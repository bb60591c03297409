import { Component, inject, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { map } from 'rxjs';
import { InspirationProject } from '../../../core/records/discovery';
import { IndexRest } from '../../../core/rest/index-rest';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { PAGE } from '../../../shared/page';
import { ProductBonesComponent } from '../../catalogue/pieces/product-bones.component';
import { CoverComponent } from '../pieces/cover.component';

class Projects extends ListPager<InspirationProject> {
  protected override keyOf({ id }: InspirationProject): number {
    return id;
  }
}

/** All that the shop shows how to make. */
@Component({
  selector: 'app-discovery-list',
  imports: [...PAGE, CoverComponent, ListFootComponent, ProductBonesComponent],
  template: `
    <zv-header cart>{{ 'Inspiration Projects' | zvtranslate }}</zv-header>
    <ion-content>
      <div class="zv-covers">
        @for (project of pager.rows; track project.id) {
          <app-cover [hasLikes]="true" [project]="project" (opened)="open(project)" />
        }
      </div>
      @if (pager.empty) {
        <p class="zv-state">{{ 'No Data' | zvtranslate }}</p>
      } @else {
        <zv-list-foot [pager]="pager"><app-product-bones /></zv-list-foot>
      }
    </ion-content>
  `,
})
export class DiscoveryListPage extends BasePage implements OnInit {
  readonly pager = new Projects((page) =>
    this.rest.inspirationList(undefined, undefined, undefined, page).pipe(map(readPage.data)),
  );
  private readonly rest = inject(IndexRest);

  constructor() {
    super();
    this.analytics.setScreenName('Inspiration Projects');
    this.followAsker(() => this.pager.restart('somebody else'));
  }

  ngOnInit(): void {
    this.pager.next();
  }

  open({ id, proNameLocal }: InspirationProject): void {
    openPage(this.navCtrl, '/discovery-info', { projectId: id, projectName: proNameLocal });
  }
}

export const DiscoveryListPageModule: Routes = [{ path: '', component: DiscoveryListPage }];

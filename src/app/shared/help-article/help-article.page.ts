import { Component, inject, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { HelpArticle } from '../../core/records/help';
import { IndexRest } from '../../core/rest/index-rest';
import { BrowserOpener } from '../../core/util/browser-opener';
import { CommonUtils } from '../../core/util/common-utils';
import { AppSharedModule } from '../app-shared';
import { Latest } from '../latest';
import { NotificationComponent } from '../notification/notification.component';
import { whileLoading } from '../while-loading';

/** The help centre, a modal: frequent questions, and a search over the help pages of the shop's web site. */
@Component({
  selector: 'app-help-article',
  imports: [AppSharedModule, FormsModule, IonContent, NotificationComponent],
  templateUrl: './help-article.page.html',
  styleUrl: './help-article.page.css',
})
export class HelpArticlePage implements OnInit {
  articles?: HelpArticle[];
  kw?: string;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  private readonly indexRest = inject(IndexRest);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly latest = new Latest();

  ngOnInit(): void {
    this.latest.of(this.indexRest.helpCenter()).subscribe({
      next: (articles) => (this.articles = articles),
      error: () => undefined,
    });
  }

  search(): void {
    this.articles = undefined;
    this.latest.of(whileLoading(this.loadingCtrl, this.indexRest.searchHelp(this.kw))).subscribe({
      next: (articles) => (this.articles = articles),
      error: () => undefined,
    });
  }

  openArticle({ id, helpCategoryId }: HelpArticle): void {
    BrowserOpener.open(
      `${CommonUtils.getSiteWeb()}/HelpCenter/HelpDetail?articleId=${id}&categoryId=${helpCategoryId}`,
    );
  }

  close(): void {
    void this.modal.dismiss({ dismissed: true });
  }
}

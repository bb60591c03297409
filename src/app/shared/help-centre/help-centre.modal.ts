import { Component, inject, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { HelpArticle } from '../../core/records/help';
import { IndexRest } from '../../core/rest/index-rest';
import { openHelpArticle } from '../../core/util/help-page';
import { AppSharedModule } from '../app-shared';
import { NotificationComponent } from '../notification/notification.component';
import { RecordLoader } from '../record-loader';

/** The help centre: a modal with frequently asked questions, and a search over the help pages of the shop's web site. */
@Component({
  selector: 'app-help-article',
  imports: [AppSharedModule, FormsModule, IonContent, IonSpinner, NotificationComponent],
  templateUrl: './help-centre.modal.html',
  styleUrl: './help-centre.modal.css',
})
export class HelpArticlePage implements OnInit {
  /** Text of the search field. */
  kw?: string;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  private readonly indexRest = inject(IndexRest);
  /** The results, or the frequently asked questions before the first search. */
  readonly articles = new RecordLoader(() =>
    this.searchedText === undefined ? this.indexRest.helpCenter() : this.indexRest.searchHelp(this.searchedText),
  );
  searchedText?: string;

  ngOnInit(): void {
    this.articles.load('first-load');
  }

  search(): void {
    this.searchedText = this.kw ?? '';
    this.articles.load('first-load');
  }

  openArticle({ id, helpCategoryId }: HelpArticle): void {
    openHelpArticle(id, helpCategoryId);
  }

  close(): void {
    void this.modal.dismiss({ dismissed: true });
  }
}

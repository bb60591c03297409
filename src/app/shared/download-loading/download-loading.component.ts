import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IconComponent } from '../icon/icon.component';
import { ZvHtmlPipe } from '../pipes/html.pipes';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/** Covers the screen during a download. Closing it doesn't cancel the download. */
@Component({
  selector: 'app-download-loading',
  imports: [IconComponent, IonSpinner, ZvHtmlPipe, ZvTranslatePipe],
  templateUrl: './download-loading.component.html',
  styleUrl: './download-loading.component.css',
})
export class DownloadLoadingComponent {
  /** Text as HTML. */
  @Input() message = 'Download in progress, please wait a moment.';
  @Output() readonly close = new EventEmitter<void>();
}

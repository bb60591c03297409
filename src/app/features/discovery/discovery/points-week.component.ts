import { Component, EventEmitter, Input, OnChanges, Output } from '@angular/core';
import { AppSignInInfo } from '../../../core/records/discovery';
import { AppSharedModule } from '../../../shared/app-shared';
import { ZvCarouselComponent } from '../../../shared/carousel/carousel.component';
import { pointTexts } from './point-texts';

@Component({
  selector: 'app-points-week',
  imports: [AppSharedModule, ZvCarouselComponent],
  templateUrl: './points-week.component.html',
  styleUrl: './points-week.component.css',
})
export class PointsWeekComponent implements OnChanges {
  /** Missing while it loads. */
  @Input() info?: AppSignInInfo;
  @Output() readonly pointsTapped = new EventEmitter<void>();
  @Output() readonly dayTapped = new EventEmitter<void>();
  @Output() readonly moreTapped = new EventEmitter<void>();

  readonly placeholders = Array(7);

  /** Texts that the banner shows in turn. */
  pointDisplay: string[] = [];

  ngOnChanges(): void {
    this.pointDisplay = this.info ? pointTexts(this.info.customerPoints) : [];
  }
}

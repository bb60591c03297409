import { Component, EventEmitter, Input, OnChanges, Output } from '@angular/core';
import { AppSignInInfo } from '../../../core/records/discovery';
import { AppSharedModule } from '../../../shared/app-shared';
import { ZvCarouselComponent } from '../../../shared/carousel/carousel.component';
import { pointTexts } from './point-texts';

/** The customer's points, and the week in which each day brings some. */
@Component({
  selector: 'app-points-week',
  imports: [AppSharedModule, ZvCarouselComponent],
  templateUrl: './points-week.component.html',
  styleUrl: './points-week.component.css',
})
export class PointsWeekComponent implements OnChanges {
  /** Absent until it has come. */
  @Input() info?: AppSignInInfo;
  @Output() readonly pointsTapped = new EventEmitter<void>();
  @Output() readonly dayTapped = new EventEmitter<void>();
  @Output() readonly moreTapped = new EventEmitter<void>();

  readonly bones = Array(7);

  /** They take turns in the pill. */
  pointDisplay: string[] = [];

  ngOnChanges(): void {
    this.pointDisplay = this.info ? pointTexts(this.info.customerPoints) : [];
  }
}

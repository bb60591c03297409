import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { InspirationProject, InspirationVideo } from '../../../core/records/discovery';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { SaveHeartComponent } from './save-heart.component';

@Component({
  selector: 'app-cover',
  imports: [AppSharedModule, LazyImageDirective, SaveHeartComponent],
  template: `
    <button type="button" class="name">
      <span class="zv-pic">
        <img [data-original]="project?.mainImage ?? video?.img" alt="" />
        @if (video) {
          <i><zv-icon name="play" /></i>
        }
      </span>
      <span class="text">{{ project?.proNameLocal ?? video?.title }}</span>
    </button>
    <p>
      <span>{{ project?.updateTime ?? video?.createTime | zvdate: 'Y/M/D' }}</span>
      <button appSave [project]="project" [video]="video"></button>
      @if (showLikeCount && project?.likeCount) {
        <small>{{ project?.likeCount }}</small>
      }
    </p>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'zv-cover', '[class.video]': '!!video', '(click)': 'onClick($event)' },
})
export class CoverComponent {
  @Input() project?: InspirationProject;
  @Input() video?: InspirationVideo;
  @Input() showLikeCount = false;
  @Output() readonly openTapped = new EventEmitter<void>();

  /** Emits `openTapped`, except for a tap on the heart. */
  onClick({ target }: Event): void {
    if (!(target as Element).closest('[appSave]')) this.openTapped.emit();
  }
}

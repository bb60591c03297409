import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, EventEmitter, Input, Output } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';
import { Photo, PhotoUploads } from '../../../shared/camera/photo-uploads';
import { GrowDirective } from '../../../shared/directives/grow.directive';

/** A place to write to the shop, with the photos that go along. Under a conversation it is low, in a form tall. */
@Component({
  selector: 'app-write-box',
  imports: [AppSharedModule, GrowDirective, NgTemplateOutlet],
  templateUrl: './write-box.component.html',
  styleUrl: './write-box.component.css',
  host: { '[class.tall]': 'tall' },
})
export class WriteBoxComponent {
  @Input({ required: true }) photos!: PhotoUploads;
  @Input() text = '';
  @Output() readonly textChange = new EventEmitter<string>();
  /** The text was left. The buttons beside it are no part of that. */
  @Output() readonly textBlur = new EventEmitter<void>();
  @Output() readonly addPhotos = new EventEmitter<void>();
  @Output() readonly send = new EventEmitter<void>();

  @Input({ transform: booleanAttribute }) tall = false;
  @Input() maxlength?: number;
  @Input() canSend = false;
  /** The message is on its way. */
  @Input() busy = false;
  /** Says what is wrong with the text. */
  @Input() mistake?: string;

  get hasText(): boolean {
    return !!this.text.trim();
  }

  isUploading({ imgName, hasFailed }: Photo): boolean {
    return !imgName && !hasFailed;
  }
}

import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, EventEmitter, Input, Output } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';
import { Photo, PhotoUploads } from '../../../shared/camera/photo-uploads';
import { GrowDirective } from '../../../shared/directives/grow.directive';

/** Text field with photos. Tall in forms, low below a conversation. */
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
  @Output() readonly textBlur = new EventEmitter<void>();
  @Output() readonly addPhotos = new EventEmitter<void>();
  @Output() readonly send = new EventEmitter<void>();

  @Input({ transform: booleanAttribute }) tall = false;
  @Input() maxlength?: number;
  @Input() canSend = false;
  /** Whether the message is being sent. */
  @Input() busy = false;
  @Input() errorText?: string;

  get hasText(): boolean {
    return !!this.text.trim();
  }

  isUploading({ imgName, hasFailed }: Photo): boolean {
    return !imgName && !hasFailed;
  }
}

import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { addIcon } from './sprite';

/** An icon of the app's sprite, in the colour of the text around it. `npm run icons` adds Ionicons to the sprite. */
@Component({
  selector: 'zv-icon',
  template: '<svg aria-hidden="true"><use [attr.href]="href" /></svg>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IconComponent {
  href = '';

  @Input({ required: true }) set name(name: string) {
    this.href = addIcon(name);
  }
}

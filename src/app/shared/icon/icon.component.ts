import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { bringIcon } from './sprite';

/** An icon of the app's sprite; `npm run icons` adds Ionicons to it. It takes the colour of the text around it. */
@Component({
  selector: 'zv-icon',
  template: '<svg aria-hidden="true"><use [attr.href]="address" /></svg>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IconComponent {
  address = '';

  @Input({ required: true }) set name(name: string) {
    this.address = bringIcon(name);
  }
}

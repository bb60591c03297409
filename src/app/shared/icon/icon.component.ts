import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { ICON } from './sprite';

/** An icon of the app's sprite; `npm run icons` adds Ionicons to it. It takes the colour of the text around it. */
@Component({
  selector: 'zv-icon',
  template: '<svg aria-hidden="true"><use [attr.href]="address" /></svg>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IconComponent {
  @Input({ required: true }) name!: string;

  get address(): string {
    return `#${ICON}${this.name}`;
  }
}

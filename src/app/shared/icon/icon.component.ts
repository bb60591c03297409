import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** An icon of the app's sprite, in the colour of the text around it. `npm run icons` adds Ionicons to the sprite. */
@Component({
  selector: 'zv-icon',
  template: `<svg aria-hidden="true"><use [attr.href]="'#icon-' + name" /></svg>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IconComponent {
  @Input({ required: true }) name!: string;
}

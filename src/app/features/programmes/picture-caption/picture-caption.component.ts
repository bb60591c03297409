import { Component, Input } from '@angular/core';

/** Wide picture with the element's content as its caption. */
@Component({
  selector: 'app-picture-caption',
  template: `
    <img [src]="'assets/images/programmes/' + picture + '.webp'" alt="" />
    <span><ng-content /></span>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      align-items: center;
      min-height: 110px;
      padding: var(--zv-4) 46% var(--zv-4) 7%;
      font: var(--zv-title);
      font-size: clamp(19px, 6.2vw, 26px);
      line-height: 1.2;
      text-wrap: balance;
      hyphens: auto;
    }
    img {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      object-fit: cover;
      object-position: 100% 50%;
    }
    span {
      position: relative;
    }
  `,
})
export class PictureCaptionComponent {
  @Input({ required: true }) picture!: 'free-gift' | 'friends' | 'vip';
}

import { afterNextRender, Component, ElementRef, inject, Input } from '@angular/core';

/** Distance from the edges of the screen and from the cart icon. */
const MARGIN_PX = 8;
const SHOWN_MS = 3000;
const FADE_MS = 300;

/** Bubble that confirms an add to the cart. */
@Component({
  selector: 'app-add-cart-pop',
  template: `
    <b>{{ title }}</b>
    <span>{{ qtyText }}</span>
    <strong>{{ priceText }}</strong>
  `,
  styleUrl: './add-cart-pop.component.css',
  // screen readers miss an element that is inserted with its text, so `AddCartPopService` announces it
  host: { 'aria-hidden': 'true' },
})
export class AddCartPopComponent {
  @Input() title = '';
  @Input() qtyText = '';
  @Input() priceText = '';

  private readonly host: HTMLElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    afterNextRender(() => {
      this.updatePosition();
      this.host.classList.add('shown');
      setTimeout(() => this.host.classList.remove('shown'), SHOWN_MS);
      setTimeout(() => this.host.remove(), SHOWN_MS + FADE_MS);
    });
  }

  /** Places the bubble below the cart icon, or at the upper right of the screen if there is none. */
  private updatePosition(): void {
    const icon = findCartIcon()?.getBoundingClientRect();
    const width = this.host.offsetWidth;
    const center = icon ? icon.left + icon.width / 2 : innerWidth - MARGIN_PX - width / 2;
    const left = Math.min(Math.max(center - width / 2, MARGIN_PX), innerWidth - width - MARGIN_PX);
    this.host.style.left = `${left}px`;
    this.host.style.top = `${(icon?.bottom ?? /* height of a header */ 56) + MARGIN_PX}px`;
    this.host.style.setProperty('--arrow', `${center - left}px`);
  }
}

/** Returns the cart icon on the screen, otherwise the first cart icon of the document, if any. */
function findCartIcon(): HTMLElement | undefined {
  const icons = [...document.querySelectorAll<HTMLElement>('.head-cart')];
  return icons.find((icon) => icon.offsetParent && isOnScreen(icon.getBoundingClientRect())) ?? icons[0];
}

function isOnScreen({ top, left, bottom, right }: DOMRect): boolean {
  return top >= 0 && left >= 0 && bottom <= innerHeight && right <= innerWidth;
}

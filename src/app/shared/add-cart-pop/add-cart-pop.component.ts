import { afterNextRender, Component, ElementRef, inject, Input } from '@angular/core';

/** Distance that the bubble keeps from the screen's edges and from the icon. */
const MARGIN_PX = 8;
const SHOWN_MS = 3000;
const FADE_MS = 300;

/** The bubble under the header's cart icon after an add; without such an icon it hangs under the bar, at the right. */
@Component({
  selector: 'app-add-cart-pop',
  template: `
    <b>{{ title }}</b>
    <span>{{ qtyText }}</span>
    <strong>{{ priceText }}</strong>
  `,
  styleUrl: './add-cart-pop.component.css',
  // a screen reader misses what comes with its text already in it: the service says it
  host: { 'aria-hidden': 'true' },
})
export class AddCartPopComponent {
  @Input() title = '';
  @Input() qtyText = '';
  @Input() priceText = '';

  private readonly box: HTMLElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    afterNextRender(() => {
      this.place();
      this.box.classList.add('shown');
      setTimeout(() => this.box.classList.remove('shown'), SHOWN_MS);
      setTimeout(() => this.box.remove(), SHOWN_MS + FADE_MS);
    });
  }

  private place(): void {
    const icon = cartIcon()?.getBoundingClientRect();
    const width = this.box.offsetWidth;
    const center = icon ? icon.left + icon.width / 2 : innerWidth - MARGIN_PX - width / 2;
    const left = Math.min(Math.max(center - width / 2, MARGIN_PX), innerWidth - width - MARGIN_PX);
    this.box.style.left = `${left}px`;
    this.box.style.top = `${(icon?.bottom ?? 56) + MARGIN_PX}px`;
    this.box.style.setProperty('--arrow', `${center - left}px`);
  }
}

/** Pages below the one on screen have cart icons too: the one that can be seen counts. */
function cartIcon(): HTMLElement | undefined {
  const icons = [...document.querySelectorAll<HTMLElement>('.head-cart')];
  return icons.find((icon) => icon.offsetParent && isOnScreen(icon.getBoundingClientRect())) ?? icons[0];
}

function isOnScreen({ top, left, bottom, right }: DOMRect): boolean {
  return top >= 0 && left >= 0 && bottom <= innerHeight && right <= innerWidth;
}

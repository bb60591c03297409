import { Component, EventEmitter, Input, Output } from '@angular/core';
import { RecommendationCategory } from '../../../core/records/home';
import { AppSharedModule } from '../../../shared/app-shared';
import { scrollToCentre } from '../../../shared/scroll-to-centre';

/** Buttons that choose a recommendation category. They stay at the top while the products scroll. */
@Component({
  selector: 'app-category-bar',
  imports: [AppSharedModule],
  template: `
    <i #top></i>
    <nav>
      @for (category of categories; track category.id) {
        <button
          #button
          type="button"
          [attr.aria-pressed]="category.id === chosen"
          (click)="choose(category.id, button, top)"
        >
          {{ category.name | zvtranslate }}
        </button>
      }
    </nav>
  `,
  styleUrl: './category-bar.component.css',
})
export class CategoryBarComponent {
  @Input({ required: true }) categories: RecommendationCategory[] = [];
  @Input() chosen = 0;
  @Output() readonly chosenChange = new EventEmitter<number>();

  /**
   * Emits the category, and scrolls its button to the middle. If the customer has scrolled down, scrolls back up to the first
   * products.
   * @param top element above the bar. Unlike the bar, it scrolls with the page
   */
  choose(id: number, button: HTMLElement, top: HTMLElement): void {
    scrollToCentre(button);
    this.chosenChange.emit(id);
    const isStuck = top.getBoundingClientRect().top < button.getBoundingClientRect().top - 1;
    if (isStuck) top.scrollIntoView();
  }
}

import { Component, EventEmitter, Input, Output } from '@angular/core';
import { RecommendationCategory } from '../../../core/records/home';
import { AppSharedModule } from '../../../shared/app-shared';
import { scrollToCentre } from '../../../shared/scroll-to-centre';

/** Chooses between endless streams of products, and stays in sight over them. */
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

  /** Who is far down in one stream begins at the top of the next: there the bar has left its place at the `top`. */
  choose(id: number, button: HTMLElement, top: HTMLElement): void {
    scrollToCentre(button);
    this.chosenChange.emit(id);
    const stuck = top.getBoundingClientRect().top < button.getBoundingClientRect().top - 1;
    if (stuck) top.scrollIntoView();
  }
}

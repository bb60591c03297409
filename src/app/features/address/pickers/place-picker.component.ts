import { AfterViewChecked, Component, ElementRef, EventEmitter, inject, Input, Output } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from '../../../shared/app-shared';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { NotificationComponent } from '../../../shared/notification/notification.component';

interface Place {
  id: number | string;
  name: string;
}

/** A heading, which may be empty, and its places. */
export type PlaceGroup<T extends Place> = [head: string, places: T[]];

/** Searchable list of places to choose from. Projected content is shown above the places. */
@Component({
  selector: 'zv-place-picker',
  imports: [AppSharedModule, IonContent, ModalHeadComponent, NotificationComponent],
  template: `
    <zv-modal-head (closeEvent)="closed.emit()">{{ title | zvtranslate }}</zv-modal-head>
    <label class="zv-field">
      <zv-icon class="s" name="search-outline" />
      <input
        #box
        type="text"
        autocomplete="off"
        autocorrect="off"
        enterkeyhint="search"
        [placeholder]="'Search' | zvtranslate"
        [attr.aria-label]="'Search' | zvtranslate"
        (input)="keyword = box.value.trim().toLowerCase()"
        (keydown.enter)="box.blur()"
      />
    </label>
    <ion-content>
      <app-notification />
      <ng-content />
      <div role="radiogroup" [attr.aria-label]="title | zvtranslate">
        @for (group of visibleGroups; track group[0]) {
          @if (group[0]) {
            <h2 class="zv-cap">{{ group[0] }}</h2>
          }
          @for (place of group[1]; track place.id) {
            <button
              type="button"
              role="radio"
              class="zv-go"
              [class.on]="place.id === chosen"
              [attr.aria-checked]="place.id === chosen"
              (click)="placeChosen.emit(place)"
            >
              <span>{{ place.name }}</span>
              @if (place.id === chosen) {
                <zv-icon class="s" name="checkmark" />
              }
            </button>
          }
        }
      </div>
      <div role="status">
        @if (keyword && !visibleGroups.length) {
          <div class="zv-state">
            <zv-icon name="search-outline" />
            <p class="zv-wrap">{{ 'No results found for:' | zvtranslate }} {{ keyword }}</p>
          </div>
        }
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    .zv-field {
      flex: none;
      height: var(--zv-touch);
      margin: var(--zv-2) var(--zv-3);
    }
  `,
})
export class PlacePickerComponent<T extends Place> implements AfterViewChecked {
  @Input({ required: true }) title!: string;
  @Input({ required: true }) groups!: PlaceGroup<T>[];
  /** Id of the place that was chosen before. */
  @Input() chosen?: T['id'];
  @Output() readonly placeChosen = new EventEmitter<T>();
  @Output() readonly closed = new EventEmitter<void>();

  keyword = '';
  private hasScrolledToChosen = false;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  get visibleGroups(): PlaceGroup<T>[] {
    if (!this.keyword) return this.groups;
    return this.groups
      .map(([head, places]): PlaceGroup<T> => [head, places.filter(({ name }) => this.matchesKeyword(name))])
      .filter(([, places]) => places.length);
  }

  /** Scrolls once to the place that was chosen before, since the next choice is often near it. */
  ngAfterViewChecked(): void {
    const chosen = this.hasScrolledToChosen ? null : this.host.querySelector('[aria-checked=true]');
    if (!chosen) return;
    this.hasScrolledToChosen = true;
    chosen.scrollIntoView({ block: 'center' });
  }

  private matchesKeyword(name: string): boolean {
    return name.toLowerCase().includes(this.keyword);
  }
}

import { Component, EventEmitter, Input, Output, ViewChild } from '@angular/core';
import { AppSharedModule } from '../../../../shared/app-shared';
import { HeartComponent } from '../../../wish-lists/shared/heart.component';
import { QuantityComponent } from '../quantity.component';
import { Purchase } from './purchase';

/** Footer of a product: heart button, quantity and "Add To Cart". */
@Component({
  selector: 'app-buy-bar',
  imports: [AppSharedModule, HeartComponent, QuantityComponent],
  templateUrl: './buy-bar.component.html',
  styleUrl: './buy-bar.component.css',
  host: { class: 'zv-foot' },
})
export class BuyBarComponent {
  @Input({ required: true }) purchase!: Purchase;
  @Input() hasHeart = true;
  /** Emits on a tap on "Add To Cart" if the quantity is available. */
  @Output() readonly add = new EventEmitter<void>();

  @ViewChild(QuantityComponent) private readonly quantity?: QuantityComponent;

  onAddClick(): void {
    if (this.quantity?.clampToAvailable() ?? true) this.add.emit();
  }
}

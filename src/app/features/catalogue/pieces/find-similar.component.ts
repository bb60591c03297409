import { Component, Input } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';

@Component({ selector: 'app-find-similar', template: '' })
export class FindSimilarComponent {
  @Input() p?: ProductCard;
  @Input() list: ProductCard[] = [];
}

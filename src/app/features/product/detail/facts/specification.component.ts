import { Component, inject } from '@angular/core';
import { ClientInfo } from '../../../../core/session/client-info';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ProductPageState } from '../product-page-state';
import { availability, readyTime } from './availability';
import { SizeGuideComponent } from './size-guide.component';
import { specificationRows } from './specification-rows';

/** What the product is made of, how large it is, and when it can leave. */
@Component({
  selector: 'app-specification',
  imports: [AppSharedModule, SizeGuideComponent],
  templateUrl: './specification.component.html',
  styleUrl: './specification.component.css',
})
export class SpecificationComponent {
  readonly visit = inject(ProductPageState);
  readonly info = ClientInfo.instance;

  /** Premium products are described in sentences, so far in English only. */
  get sentences(): string[] | undefined {
    const { detail, product } = this.visit;
    const isTold = this.info.lang === 'en' && product.base.isPremium && detail!.amazonDescList?.length;
    return isTold ? detail!.amazonDescList : undefined;
  }

  get rows(): [string, string][] {
    return specificationRows(this.visit.detail!.productSpecification ?? {});
  }

  get availability(): string {
    return availability(this.visit.product, this.visit.qty);
  }

  get readyTime(): string {
    return readyTime(this.visit.product, this.visit.qty, this.visit.detail!.readyTime);
  }
}

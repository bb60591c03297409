import { Component, inject } from '@angular/core';
import { ClientInfo } from '../../../../core/session/client-info';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ProductPageState } from '../product-page-state';
import { availability, readyTime } from './availability';
import { SizeGuideComponent } from './size-guide.component';
import { specificationRows } from './specification-rows';

@Component({
  selector: 'app-specification',
  imports: [AppSharedModule, SizeGuideComponent],
  templateUrl: './specification.component.html',
  styleUrl: './specification.component.css',
})
export class SpecificationComponent {
  readonly state = inject(ProductPageState);
  readonly info = ClientInfo.instance;

  /** English sentences that replace the rows of a premium product. */
  get sentences(): string[] | undefined {
    const { detail, product } = this.state;
    const hasSentences = this.info.lang === 'en' && product.base.isPremium && detail!.amazonDescList?.length;
    return hasSentences ? detail!.amazonDescList : undefined;
  }

  get rows(): [string, string][] {
    return specificationRows(this.state.detail!.productSpecification ?? {});
  }

  get availability(): string {
    return availability(this.state.product, this.state.qty);
  }

  /** In working days. The server's `readyTime` only tells whether pre-orders take long. */
  get readyTime(): string {
    return readyTime(this.state.product, this.state.qty, this.state.detail!.readyTime);
  }
}

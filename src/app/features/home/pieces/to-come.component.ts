import { Component } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';

/** Stands where a part of the home tab is still to come. */
@Component({
  selector: 'app-to-come',
  imports: [AppSharedModule],
  template: `
    <div class="zv-state">
      <zv-icon name="construct-outline" />
      <h3>{{ 'This page is not ready yet.' | zvtranslate }}</h3>
      <p>{{ 'We are working on it.' | zvtranslate }}</p>
    </div>
  `,
})
export class ToComeComponent {}

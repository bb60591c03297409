import { Component } from '@angular/core';
import { AppSharedModule } from '../app-shared';

/** Stands where something is still to come. Its content is the way on, if there is one. */
@Component({
  selector: 'app-to-come',
  imports: [AppSharedModule],
  template: `
    <div class="zv-state">
      <zv-icon name="construct-outline" />
      <h2>{{ 'This page is not ready yet.' | zvtranslate }}</h2>
      <p>{{ 'We are working on it.' | zvtranslate }}</p>
      <ng-content />
    </div>
  `,
})
export class ToComeComponent {}

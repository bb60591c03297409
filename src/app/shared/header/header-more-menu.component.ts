import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { ZvTranslatePipe } from '../pipes/text.pipes';

interface Entry {
  label: string;
  target: string;
  /** Shows the entry only on these URLs. */
  urls?: string[];
}

const ENTRIES: Entry[] = [
  { label: 'Home', target: 'tabs/home' },
  { label: 'My Account', target: 'tabs/myaccount' },
  { label: 'Wish List', target: 'wish-list' },
  { label: 'Messages', target: 'message-list' },
  { label: 'Settings', target: 'setting', urls: ['/tabs/home', '/tabs/myaccount'] },
];

@Component({
  selector: 'app-header-more-menu',
  imports: [ZvTranslatePipe],
  template: `
    @for (entry of entries; track entry.label) {
      <button type="button" (click)="go(entry)">{{ entry.label | zvtranslate }}</button>
    }
  `,
  styles: `
    :host {
      display: grid;
      padding: var(--zv-1) 0;
    }
    button {
      min-height: var(--zv-touch);
      padding: 0 var(--zv-4);
      text-align: left;
    }
    button:active {
      background: var(--zv-light);
    }
  `,
})
export class HeaderMoreMenuComponent {
  readonly entries = ENTRIES.filter(({ urls }) => !urls || urls.includes(inject(Router).url));

  /** Set by the framework. */
  popover!: HTMLIonPopoverElement;

  private readonly navCtrl = inject(NavController);
  private isNavigating = false;

  /** Opens the page of the entry, then closes the menu. */
  async go({ target }: Entry): Promise<void> {
    if (this.isNavigating) return;
    this.isNavigating = true;
    await this.navCtrl.navigateBack(target);
    await this.popover.dismiss();
  }
}

import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { PopoverController } from '../../core/overlay-controllers';
import { openOnce } from '../../core/overlays';
import { IndexRest } from '../../core/rest/index-rest';
import { ClientInfo } from '../../core/session/client-info';
import { CameraOpener } from '../camera/camera-opener.service';
import { IconComponent } from '../icon/icon.component';
import { BackService } from '../navigation/back.service';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/** An option is on for any value except the boolean `false`, so that an attribute without a value turns it on. */
function isOn(value: unknown): boolean {
  return value !== false;
}

/** The header of nearly all pages, in four layouts. */
@Component({
  selector: 'zv-header',
  imports: [IconComponent, IonHeader, IonToolbar, ZvTranslatePipe],
  templateUrl: './zv-header.component.html',
  styleUrl: './zv-header.component.css',
})
export class ZvHeaderComponent {
  /** Layout: "main", "detail" (product page), "menu" (with the side menu) or "system" (as "menu", but disabled). */
  @Input() type = 'main';
  /** Hides the back button, and shows the title in the middle. */
  @Input({ transform: isOn }) noback = false;
  /** Shows a back button in the layouts "menu" and "system". */
  @Input({ transform: isOn }) back = false;
  // each of the next six options shows a button
  @Input({ transform: isOn }) search = false;
  @Input({ transform: isOn }) cart = false;
  @Input({ transform: isOn }) message = false;
  @Input({ transform: isOn }) addMessage = false;
  @Input({ transform: isOn }) more = false;
  @Input({ transform: isOn }) showDel = false;
  /** Text of an additional button. */
  @Input() actionText = '';
  /** Hides the back button, and shows the title at the left. Used by the cart tab. */
  @Input({ transform: isOn }) hideBack = false;
  /** Shows a dark back button, and the title in the middle. */
  @Input({ transform: isOn }) blackBack = false;
  /** False if there is nothing to edit. */
  @Input() showEdit = true;
  /** Whether the page belongs to the second storefront. Passed on to the cart and the search page. */
  @Input() isSelected = false;

  @Output() edit = new EventEmitter<void>();
  @Output() confirm = new EventEmitter<void>();
  @Output() delete = new EventEmitter<void>();
  @Output() actionClick = new EventEmitter<void>();

  // pages with an edit mode set the next two fields through their reference to the header
  /** Whether the confirm button shows, in place of the edit button. */
  showConfirm = false;
  /** Whether a tap on the confirm button hides it. */
  isOneClick = true;

  readonly clientInfo = ClientInfo.instance;
  private readonly backService = inject(BackService);
  private readonly navCtrl = inject(NavController);
  private readonly menuCtrl = inject(MenuController);
  private readonly popoverCtrl = inject(PopoverController);
  private readonly indexRest = inject(IndexRest);
  private readonly camera = inject(CameraOpener);

  get isMain(): boolean {
    return this.type === 'main' || this.type === '';
  }

  get hasMenu(): boolean {
    return this.type === 'menu' || this.type === 'system';
  }

  get isDisabled(): boolean {
    return this.type === 'system';
  }

  get hasBack(): boolean {
    if (this.hasMenu) return this.back;
    return this.type === 'detail' || (this.isMain && !this.hideBack && !this.noback);
  }

  get hasEdit(): boolean {
    return this.edit.observed && this.showEdit && !this.showConfirm;
  }

  get hasCart(): boolean {
    return this.type === 'detail' || (this.isMain && this.cart);
  }

  get hasMore(): boolean {
    return this.type === 'detail' || (this.isMain && this.more);
  }

  get hasMessage(): boolean {
    return this.hasMenu || (this.isMain && this.message);
  }

  get cartBadge(): string {
    const { cartNum } = this.clientInfo;
    return cartNum < 100 ? String(cartNum) : '...';
  }

  doBack(): void {
    void this.backService.doBack();
  }

  /** Opens the search page for the storefront of this page, but on the product page always for the main one. */
  doSearch(): void {
    const queryParams = this.type === 'detail' ? undefined : { isSelected: this.isSelected };
    void this.navCtrl.navigateForward('/search', { queryParams });
  }

  doCart(): void {
    void this.navCtrl.navigateForward('/cart', { queryParams: { isSelected: this.isSelected } });
  }

  go(path: string): void {
    void this.navCtrl.navigateForward(path);
  }

  doEdit(): void {
    this.edit.emit();
    this.showConfirm = true;
  }

  doConfirm(): void {
    this.confirm.emit();
    if (this.isOneClick) this.showConfirm = false;
  }

  /** Opens the side menu, and loads whether it shows an entry for free shipping. */
  async showMenu(): Promise<void> {
    this.indexRest.menuState().subscribe({
      next: (state) => (this.clientInfo.showFreeShipping = /* true for 2 and 3 */ state >> 1 === 1),
      error: () => undefined,
    });
    let menu = await this.menuCtrl.enable(true, 'leftMenu');
    // right after the start of the app, the side menu may not exist yet
    for (let attemptsLeft = 100; !menu && attemptsLeft; attemptsLeft--) {
      await new Promise((resolve) => setTimeout(resolve, 50));
      menu = await this.menuCtrl.enable(true, 'leftMenu');
    }
    await this.menuCtrl.open('leftMenu');
  }

  /** Opens a menu at the tapped button, with links to main pages such as the account. */
  async showMore(tap: Event): Promise<void> {
    const { HeaderMoreMenuComponent } = await import('./header-more-menu.component');
    await openOnce(HeaderMoreMenuComponent, async () => {
      const popover = await this.popoverCtrl.create({
        component: HeaderMoreMenuComponent,
        event: tap,
        cssClass: 'zv-more-menu',
        htmlAttributes: { role: 'dialog', 'aria-label': 'More'.zvtranslate() },
      });
      await popover.present();
    });
  }

  openCamera(): void {
    void this.camera.openPhotoSearch();
  }
}

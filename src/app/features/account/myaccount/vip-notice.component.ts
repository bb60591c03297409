import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { VipNotice } from '../../../core/records/vip';
import { AppSharedModule } from '../../../shared/app-shared';

const TEXTS: Partial<Record<VipNotice, string>> = {
  [VipNotice.NearlyVip]:
    "You're just <span style='color: #cc0000'>{0}</span> away from qualifying for the VIP Shipping Discount.",
  [VipNotice.KeepVip]:
    "Spend <span style='color: #cc0000'>{0}</span> more to keep your VIP Shipping Discount for the next fiscal year.",
  [VipNotice.KeepLevel]: "Spend <span style='color: #cc0000'>{0}</span> more to maintain your current VIP level.",
};

/** Shows how much to spend to get or keep a VIP level. */
@Component({
  selector: 'app-vip-notice',
  imports: [AppSharedModule],
  template: `
    <zv-icon class="s" name="megaphone-outline" />
    <p [innerHTML]="text | zvhtml: (usd | money: false : true)"></p>
    <button type="button" class="zv-btn small" (click)="toHome()">{{ 'Shop Now' | zvtranslate }} &gt;&gt;</button>
  `,
  styleUrl: './vip-notice.component.css',
})
export class VipNoticeComponent {
  @Input({ required: true }) kind!: VipNotice;
  /** Amount still to be spent. */
  @Input({ required: true }) usd = 0;

  private readonly navCtrl = inject(NavController);

  get text(): string | undefined {
    return TEXTS[this.kind];
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('tabs/home');
  }
}

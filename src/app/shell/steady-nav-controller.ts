import { Injectable } from '@angular/core';
import { NavController, NavigationOptions } from '@ionic/angular/nav-controller';

type Address = Parameters<NavController['navigateForward']>[0];

/** A cancelled navigation shows no page, so nobody says that it has ended. */
const PATIENCE = 2000;

/**
 * The framework's navigation ends before its page transition does, and a step back or forward in between leaves a blank
 * screen. Here a step ends when its page has been entered. A second tap forward until then is the same tap twice and does
 * nothing; any other step waits for its turn.
 */
@Injectable()
export class SteadyNavController extends NavController {
  private moving?: Promise<unknown>;
  private movingForward = false;

  override async navigateForward(url: Address, options?: NavigationOptions): Promise<boolean> {
    // a page that opens another one in its place was not tapped
    if (this.movingForward && !options?.replaceUrl) return false;
    this.movingForward = true;
    return this.inTurn(() => super.navigateForward(url, options)).finally(() => (this.movingForward = false));
  }

  override navigateBack(url: Address, options?: NavigationOptions): Promise<boolean> {
    return this.inTurn(() => super.navigateBack(url, options));
  }

  override navigateRoot(url: Address, options?: NavigationOptions): Promise<boolean> {
    return this.inTurn(() => super.navigateRoot(url, options));
  }

  override pop(): Promise<boolean> {
    return this.inTurn(() => super.pop());
  }

  private async inTurn(step: () => Promise<boolean>): Promise<boolean> {
    while (this.moving) await this.moving;
    return this.move(step);
  }

  private move(step: () => Promise<boolean>): Promise<boolean> {
    const page = new PageEntered();
    const steps = step().then(async (moved) => {
      if (moved) await page.soon();
      return moved;
    });
    this.moving = steps
      .catch(() => undefined)
      .then(() => {
        page.stop();
        this.moving = undefined;
      });
    return this.moving.then(() => steps);
  }
}

/** Hears the next page say that it has been entered, which can be before the navigation's own promise. */
class PageEntered {
  private heard!: () => void;
  private readonly entered = new Promise<void>((resolve) => (this.heard = resolve));

  constructor() {
    document.addEventListener('ionViewDidEnter', this.heard, true);
  }

  soon(): Promise<unknown> {
    return Promise.race([this.entered, new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
  }

  stop(): void {
    document.removeEventListener('ionViewDidEnter', this.heard, true);
  }
}

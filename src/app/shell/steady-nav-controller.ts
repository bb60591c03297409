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
  /** Ends with the last step that was asked for. */
  private steps: Promise<unknown> = Promise.resolve();
  private movingForward = false;
  private popping = false;

  override async navigateForward(url: Address, options?: NavigationOptions): Promise<boolean> {
    // a page that opens another one in its place was not tapped
    if (this.movingForward && !options?.replaceUrl) return false;
    this.movingForward = true;
    return this.inTurn(() => super.navigateForward(url, options)).finally(() => (this.movingForward = false));
  }

  override navigateBack(url: Address, options?: NavigationOptions): Promise<boolean> {
    if (!this.popping) return this.inTurn(() => super.navigateBack(url, options));
    // this is how a pop moves, and it has its turn already
    this.popping = false;
    return super.navigateBack(url, options);
  }

  override navigateRoot(url: Address, options?: NavigationOptions): Promise<boolean> {
    return this.inTurn(() => super.navigateRoot(url, options));
  }

  override pop(): Promise<boolean> {
    return this.inTurn(() => {
      this.popping = true;
      return super.pop().finally(() => (this.popping = false));
    });
  }

  private inTurn(step: () => Promise<boolean>): Promise<boolean> {
    const turn = this.steps.then(() => this.move(step));
    this.steps = turn.catch(() => undefined);
    return turn;
  }

  private async move(step: () => Promise<boolean>): Promise<boolean> {
    const page = new PageEntered();
    try {
      const moved = await step();
      if (moved) await page.soon();
      return moved;
    } finally {
      page.stop();
    }
  }
}

/** Pages that have come and not gone. */
const shown = new Set<Node>();
const on = (event: string, heard: (page: Node) => void) =>
  document.addEventListener(event, ({ target }) => heard(target as Node), true);
on('ionViewWillEnter', (page) => shown.add(page));
on('ionViewWillLeave', (page) => shown.forEach((other) => page.contains(other) && shown.delete(other)));

/** Hears the next page say that it has been entered, which can be before the navigation's own promise. */
class PageEntered {
  private readonly before = [...shown];
  private heard!: () => void;
  private readonly entered = new Promise<void>((resolve) => (this.heard = resolve));
  // the frame around the page before this one says so after that page
  private readonly hear = ({ target }: Event) => {
    if (!this.before.some((page) => (target as Node).contains(page))) this.heard();
  };

  constructor() {
    document.addEventListener('ionViewDidEnter', this.hear, true);
  }

  soon(): Promise<unknown> {
    return Promise.race([this.entered, new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
  }

  stop(): void {
    document.removeEventListener('ionViewDidEnter', this.hear, true);
  }
}

import { EnvironmentInjector, inject, Injectable, runInInjectionContext, Type } from '@angular/core';
import type { ModalController as Modals } from '@ionic/angular/modal-controller';
import type { PopoverController as Popovers } from '@ionic/angular/popover-controller';

/** The framework's part for one kind of overlay. It is large, and no start needs it: it comes with the first of them. */
class Later<T> {
  private readonly injector = inject(EnvironmentInjector);
  private controller?: Promise<T>;

  constructor(private readonly load: () => Promise<Type<T>>) {}

  get(): Promise<T> {
    this.controller ??= this.make();
    // on a bad line once more
    this.controller.catch(() => (this.controller = undefined));
    return this.controller;
  }

  private async make(): Promise<T> {
    const Controller = await this.load();
    return runInInjectionContext(this.injector, () => new Controller());
  }
}

@Injectable({ providedIn: 'root' })
export class ModalController {
  private readonly modals = new Later<Modals>(() =>
    import('@ionic/angular/modal-controller').then((m) => m.ModalController),
  );

  async create(options: Parameters<Modals['create']>[0]): Promise<HTMLIonModalElement> {
    return (await this.modals.get()).create(options);
  }
}

@Injectable({ providedIn: 'root' })
export class PopoverController {
  private readonly popovers = new Later<Popovers>(() =>
    import('@ionic/angular/popover-controller').then((m) => m.PopoverController),
  );

  async create(options: Parameters<Popovers['create']>[0]): Promise<HTMLIonPopoverElement> {
    return (await this.popovers.get()).create(options);
  }
}

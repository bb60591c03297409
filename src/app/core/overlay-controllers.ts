import { EnvironmentInjector, inject, Injectable, runInInjectionContext, Type } from '@angular/core';
import type { ModalController as Modals } from '@ionic/angular/modal-controller';
import type { PopoverController as Popovers } from '@ionic/angular/popover-controller';

/** Loads a large controller of the framework at its first use, not at the start of the app. */
class LazyController<T> {
  private readonly injector = inject(EnvironmentInjector);
  private controller?: Promise<T>;

  constructor(private readonly load: () => Promise<Type<T>>) {}

  get(): Promise<T> {
    this.controller ??= this.create();
    this.controller.catch(() => (this.controller = undefined));
    return this.controller;
  }

  private async create(): Promise<T> {
    const Controller = await this.load();
    return runInInjectionContext(this.injector, () => new Controller());
  }
}

@Injectable({ providedIn: 'root' })
export class ModalController {
  private readonly modals = new LazyController<Modals>(() =>
    import('@ionic/angular/modal-controller').then((m) => m.ModalController),
  );

  async create(options: Parameters<Modals['create']>[0]): Promise<HTMLIonModalElement> {
    return (await this.modals.get()).create(options);
  }
}

@Injectable({ providedIn: 'root' })
export class PopoverController {
  private readonly popovers = new LazyController<Popovers>(() =>
    import('@ionic/angular/popover-controller').then((m) => m.PopoverController),
  );

  async create(options: Parameters<Popovers['create']>[0]): Promise<HTMLIonPopoverElement> {
    return (await this.popovers.get()).create(options);
  }
}

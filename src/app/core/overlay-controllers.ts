import { EnvironmentInjector, inject, Injectable, runInInjectionContext } from '@angular/core';
import type { ModalController as Modals } from '@ionic/angular/modal-controller';
import type { PopoverController as Popovers } from '@ionic/angular/popover-controller';

// The framework's own controllers are large. They are loaded at their first use, not at the start of the app.

@Injectable({ providedIn: 'root' })
export class ModalController {
  private readonly injector = inject(EnvironmentInjector);

  async create(options: Parameters<Modals['create']>[0]): Promise<HTMLIonModalElement> {
    const { ModalController: Controller } = await import('@ionic/angular/modal-controller');
    return runInInjectionContext(this.injector, () => new Controller()).create(options);
  }
}

@Injectable({ providedIn: 'root' })
export class PopoverController {
  private readonly injector = inject(EnvironmentInjector);

  async create(options: Parameters<Popovers['create']>[0]): Promise<HTMLIonPopoverElement> {
    const { PopoverController: Controller } = await import('@ionic/angular/popover-controller');
    return runInInjectionContext(this.injector, () => new Controller()).create(options);
  }
}

import { NgTemplateOutlet } from '@angular/common';
import { AfterViewInit, Component, ElementRef, inject, Input, TemplateRef, ViewEncapsulation } from '@angular/core';
import { plainText } from '../../core/html';
import type { ModalController } from '../../core/overlay-controllers';
import { openOnce, presentModal } from '../../core/overlays';
import { IconComponent } from '../icon/icon.component';
import { KeepHtmlPipe } from '../pipes/html.pipes';
import { ZvTranslatePipe } from '../pipes/text.pipes';

export interface GlobalModalButton {
  text: string;
  /**
   * "zvorange-btn" (orange) or "confirm-btn" (bold) for the main action, "cancel-btn" or "buttongrey-btn" for the other
   * choice.
   */
  cssClass?: string;
  /** The modal closes afterwards, unless this returns false. */
  handler: () => unknown;
}

const isCancel = ({ cssClass = '' }: GlobalModalButton) => /cancel|grey/.test(cssClass);

/** An element in the content that can be tapped. The modal stays open. */
export interface GlobalModalAction {
  selector: string;
  callback: () => void;
}

/** Callers pass their texts translated. */
export interface GlobalModalProps {
  title?: string;
  subtitle?: string;
  /** Content as HTML. Form fields are removed from it. */
  content?: string;
  /** Content as a template of the caller. Needed for form fields. */
  template?: TemplateRef<unknown>;
  buttons?: GlobalModalButton[];
  actions?: GlobalModalAction[];
  /** Above the box, or inside its header. */
  closeIconPosition?: 'outer' | 'inner';
}

/** Opens a modal, with its cancel buttons first, and returns it once it is open. A double tap opens only one. */
export async function openGlobalModal(modals: ModalController, props: GlobalModalProps): Promise<HTMLIonModalElement> {
  const { title, subtitle, content, buttons = [] } = props;
  const cancelFirst = [...buttons.filter(isCancel), ...buttons.filter((button) => !isCancel(button))];
  const options = {
    component: GlobalModalComponent,
    componentProps: { ...props, buttons: cancelFirst },
    cssClass: 'custom-modal',
    label: title || subtitle || plainText(content ?? ''),
  };
  // the key is the text, since two different questions may follow each other
  const { modal } = await openOnce([title, subtitle, content].join('\n'), () => presentModal(modals, options));
  return modal;
}

/** Modal for notices, questions and small forms. */
@Component({
  selector: 'app-global-modal',
  imports: [IconComponent, KeepHtmlPipe, NgTemplateOutlet, ZvTranslatePipe],
  templateUrl: './global-modal.component.html',
  styleUrl: './global-modal.component.css',
  // so that the styles apply to the HTML of the content
  encapsulation: ViewEncapsulation.None,
})
export class GlobalModalComponent implements GlobalModalProps, AfterViewInit {
  @Input() title = '';
  @Input() subtitle = '';
  @Input() content = '';
  @Input() template?: TemplateRef<unknown>;
  @Input() buttons: GlobalModalButton[] = [];
  @Input() actions: GlobalModalAction[] = [];
  @Input() closeIconPosition: 'outer' | 'inner' = 'outer';

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private isClosing = false;

  /** Calls the callback of an action after a tap on the element that matches its `selector`. */
  ngAfterViewInit(): void {
    for (const { selector, callback } of this.actions) {
      this.element.querySelector(`.pop-content ${selector}`)?.addEventListener('click', (tap) => {
        tap.stopPropagation();
        callback();
      });
    }
  }

  onButtonClick({ handler }: GlobalModalButton): void {
    // a second tap while the modal closes must not order twice
    if (!this.isClosing && handler() !== false) this.close();
  }

  close(): void {
    this.isClosing = true;
    void this.modal.dismiss();
  }
}

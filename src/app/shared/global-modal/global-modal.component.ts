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
  /** "zvorange-btn" the main action, "confirm-btn" a confirming one, "cancel-btn" or "buttongrey-btn" a second one. */
  cssClass?: string;
  /** The dialog closes after it, unless it answers false. */
  handler: () => unknown;
}

/** In every dialog of the app "no" comes first. */
const isNo = ({ cssClass = '' }: GlobalModalButton) => /cancel|grey/.test(cssClass);

/** Something to tap inside the body. The dialog stays open. */
export interface GlobalModalAction {
  selector: string;
  callback: () => void;
}

/** Callers pass their texts translated. */
export interface GlobalModalProps {
  title?: string;
  subtitle?: string;
  /** The body as HTML. It can hold links and marks, but no fields. */
  content?: string;
  /** The body as a part of the caller's own template, for fields: it reads and writes the caller's fields. */
  template?: TemplateRef<unknown>;
  buttons?: GlobalModalButton[];
  actions?: GlobalModalAction[];
  /** Above the box or inside its header. */
  closeIconPosition?: 'outer' | 'inner';
}

/**
 * Opens the dialog. Callers that act when it has gone wait for `onDidDismiss` of the answer, those that close it
 * themselves call its `dismiss`.
 */
export async function openGlobalModal(modals: ModalController, props: GlobalModalProps): Promise<HTMLIonModalElement> {
  const { title, subtitle, content, buttons = [] } = props;
  const noFirst = [...buttons.filter(isNo), ...buttons.filter((button) => !isNo(button))];
  const options = {
    component: GlobalModalComponent,
    componentProps: { ...props, buttons: noFirst },
    cssClass: 'custom-modal',
    label: title || subtitle || plainText(content ?? ''),
  };
  // two dialogs at once may be two questions
  const { modal } = await openOnce([title, subtitle, content].join('\n'), () => presentModal(modals, options));
  return modal;
}

/** The one dialog for notices, questions and small forms. */
@Component({
  selector: 'app-global-modal',
  imports: [IconComponent, KeepHtmlPipe, NgTemplateOutlet, ZvTranslatePipe],
  templateUrl: './global-modal.component.html',
  styleUrl: './global-modal.component.css',
  // the rules reach the HTML of the body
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
  private closing = false;

  ngAfterViewInit(): void {
    for (const { selector, callback } of this.actions) {
      this.element.querySelector(`.pop-content ${selector}`)?.addEventListener('click', (tap) => {
        tap.stopPropagation();
        callback();
      });
    }
  }

  onButtonClick({ handler }: GlobalModalButton): void {
    // a second tap while the dialog fades must not order twice
    if (!this.closing && handler() !== false) this.close();
  }

  close(): void {
    this.closing = true;
    void this.modal.dismiss();
  }
}

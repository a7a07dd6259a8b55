import { inject, Injector, SecurityContext, Service } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { AlertButton, AlertInput, IonicSafeString } from '@ionic/core/components';
import { OverlayKeeper } from './overlay-keeper';
import { lines, Text } from '../format/markup';
import { submitOnEnter } from './submit-on-enter';
import { ToastService } from './toast.service';
import { plainText } from '../format/plain-text';

export interface Question {
  readonly message?: Text;
  readonly header?: string;
  readonly subHeader?: string;
  readonly yes?: string;
  readonly no?: string;
  /** "Yes" destroys something: its button is red. */
  readonly isDanger?: boolean;
  /** A style class of the dialog. */
  readonly style?: string;
  /** Only its buttons close it. */
  readonly isLocked?: boolean;
  /** "Yes" opens a window, which browsers allow only within the tap: the answer comes before the dialog has closed. */
  readonly isInTap?: boolean;
}

const CLOSE: AlertButton = { text: '', role: 'cancel', cssClass: 'close', htmlAttributes: { 'aria-label': 'Close' } };

/** Alerts. The close button, a tap on the backdrop and leaving the page resolve with `undefined`. */
@Service()
export class AlertService {
  private readonly injector = inject(Injector);
  private readonly overlays = inject(OverlayKeeper);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly toast = inject(ToastService);

  async info(message: Text, header = 'Infomation', subHeader = '', ok = 'OK'): Promise<void> {
    await this.open({ message, header, subHeader }, [{ text: ok, role: 'cancel', cssClass: 'submit' }]);
  }

  async confirm(question: Question = {}): Promise<boolean | undefined> {
    const { message = 'Are you sure you want to do this?', header = 'Confirmation', style = '' } = question;
    const tapped = Promise.withResolvers<true>();
    const handler = () => void (question.isInTap && tapped.resolve(true));
    const closed = this.open({ ...question, message, header, style: `left-content ${style}` }, [
      { text: question.no ?? 'No', role: 'no' },
      { text: question.yes ?? 'Yes', role: 'yes', cssClass: 'submit', handler },
    ]);
    return Promise.race([tapped.promise, closed.then(({ role }) => answer(role))]);
  }

  /** A question whose "No" does something too: "Cancel" is the way to leave it. */
  async prompt(question: Question): Promise<boolean | undefined> {
    const { role } = await this.open({ header: 'Prompt', ...question }, [
      { text: 'Cancel', role: 'cancel' },
      { text: question.no ?? 'No', role: 'no' },
      { text: question.yes ?? 'Yes', role: 'yes', cssClass: 'submit' },
    ]);
    return answer(role);
  }

  /** Asks for one text, masked with type "password". An empty text is returned as it is: the caller validates it. */
  async input(
    question: Question,
    field: Pick<AlertInput, 'type' | 'placeholder' | 'value'>,
  ): Promise<string | undefined> {
    const { role, data } = await this.open(
      question,
      [
        { text: question.no ?? 'Cancel', role: 'cancel' },
        { text: question.yes ?? 'OK', role: 'yes', cssClass: 'submit' },
      ],
      [{ ...field, name: 'entry' }],
    );
    return role === 'yes' ? ((data as { values?: { entry?: string } }).values?.entry ?? '') : undefined;
  }

  /** Asks for a name, trimmed. A blank one, or one that fails `isValid`, shows `missing` and leaves the dialog open. */
  async name(
    question: Question & { readonly missing: string; readonly isValid?: (name: string) => boolean },
    field: Pick<AlertInput, 'placeholder' | 'value'>,
  ): Promise<string | undefined> {
    let name: string | undefined;
    const handler = ({ entry }: { entry: string }) => {
      name = entry.trim() || undefined;
      if (name && question.isValid?.(name) === false) name = undefined;
      if (!name) this.toast.danger(question.missing);
      return !!name;
    };
    const buttons = [
      { text: question.no ?? 'Cancel', role: 'cancel' },
      { text: question.yes ?? 'Submit', role: 'yes', cssClass: 'submit', handler },
    ];
    await this.open({ isLocked: true, ...question }, buttons, [{ ...field, name: 'entry' }]);
    return name;
  }

  private open(question: Question, buttons: AlertButton[], inputs: AlertInput[] = []) {
    const message = lines(question.message ?? '').toString();
    const settings = {
      header: question.header && plainText(question.header),
      subHeader: question.subHeader && plainText(question.subHeader),
      message: new IonicSafeString(this.sanitizer.sanitize(SecurityContext.HTML, message) ?? ''),
      buttons: question.isLocked ? buttons : [...buttons, CLOSE],
      backdropDismiss: !question.isLocked,
      inputs,
      cssClass: `korvane-alert ${question.isDanger ? 'is-danger' : ''} ${question.style ?? ''}`.trim().split(/\s+/),
    };
    return this.overlays.open(AlertService, async () => {
      // Loaded with the first alert: nearly every page can ask a question, and few do.
      const { AlertController } = await import('@ionic/angular/alert-controller');
      const alert = await this.injector.get(AlertController).create(settings);
      submitOnEnter(alert);
      return alert;
    });
  }
}

function answer(role: string | undefined): boolean | undefined {
  return role === 'yes' ? true : role === 'no' ? false : undefined;
}

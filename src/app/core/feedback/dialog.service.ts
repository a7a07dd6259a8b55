import {
  inject,
  Injector,
  InputSignalWithTransform,
  ModelSignal,
  runInInjectionContext,
  Service,
  Type,
} from '@angular/core';
import type { ModalController } from '@ionic/angular/modal-controller';
import { StateService } from '../state/state.service';
import { OverlayKeeper } from './overlay-keeper';
import { submitOnEnter } from './submit-on-enter';

/** A form that may hold unsaved changes, and its question before they go. */
interface Unsaved {
  isChanged(): boolean;
  ask(): Promise<boolean>;
}

/** Asks once, whatever number of forms has changed. */
export async function mayLose(forms: readonly Unsaved[]): Promise<boolean> {
  // What is typed as a number counts when its field is left, which the browser's Back does not do.
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  const changed = forms.find((form) => form.isChanged());
  return !changed || changed.ask();
}

/** Injected by a component that is shown as a dialog: `readonly dialog = inject<DialogRef<Client>>(DialogRef)`. */
export class DialogRef<Result = void> {
  private element: HTMLIonModalElement | undefined;
  private goBack: (() => unknown) | undefined;
  /** What is asked about before the dialog closes, see `injectMayLeave`. */
  readonly forms: Unsaved[] = [];
  /** Internal to `DialogService`. */
  isLocked: () => boolean = () => false;
  private readonly early = Promise.withResolvers<Result>();
  /** Internal to `DialogService`. */
  readonly resultInTap = this.early.promise;
  /** What `open` resolves with when the dialog closes without another result: after a half-done save, say. */
  kept: Result | undefined;

  /** Closes with a result, or with the one that was kept. */
  close(result?: Result): void {
    void this.element?.dismiss(result, 'done');
  }

  /**
   * Closes with a result that the opener gets at once, still within the tap: only there do browsers open windows and
   * file choosers.
   */
  closeInTap(result: Result): void {
    this.early.resolve(result);
    this.close(result);
  }

  /** While this holds, only `close` closes the dialog: the back arrow does not, nor does a tapped notification. */
  lock(isLocked: () => boolean): void {
    this.isLocked = isLocked;
  }

  /** What the back arrow and the phone's own Back do in place of closing the dialog. */
  replaceBack(goBack: () => unknown): void {
    this.goBack = goBack;
  }

  back(): void {
    void this.element?.dismiss(undefined, 'back');
  }

  /** The element with the dialog's role is in Ionic's shadow DOM, where `aria-labelledby` cannot reach the title. */
  nameAfterTitle(): void {
    const title = this.element?.querySelector('h1, h2, [role=heading]')?.textContent.trim() || 'Dialog';
    this.element?.shadowRoot?.querySelector('[role=dialog]')?.setAttribute('aria-label', title);
  }

  /** Internal to `DialogService`. */
  attach(element: HTMLIonModalElement, isBusy: () => boolean): void {
    this.element = element;
    // The busy layer keeps taps away, but not the phone's own Back. Closed in the middle of a step, the dialog would leave
    // its opener with the record from before.
    element.canDismiss = async (_data?: unknown, role?: string) => {
      if (role === 'left' || role === 'done') return true;
      if (isBusy()) return false;
      if (!this.goBack) return !this.isLocked() && mayLose(this.forms);
      this.goBack();
      return false;
    };
    element.addEventListener('ionModalDidPresent', () => this.nameAfterTitle());
    submitOnEnter(element);
  }
}

/** The value type of an input; `never` for a member that is no input. */
type InputOf<Member> =
  Member extends InputSignalWithTransform<infer Read, infer Written>
    ? Read | Written
    : Member extends ModelSignal<infer Value>
      ? Value
      : never;

type InputsOf<C> = {
  readonly [Name in keyof C as [InputOf<C[Name]>] extends [never] ? never : Name]?: InputOf<C[Name]>;
};

type ResultOf<C> = C extends { readonly dialog: DialogRef<infer Result> } ? Result : void;

/** A dialog whose code loads when it first opens. Make it a constant: a double tap is recognised by it. */
export interface LazyDialog<C> {
  readonly load: () => Promise<Type<C>>;
}

export const lazyDialog = <C>(load: () => Promise<Type<C>>): LazyDialog<C> => ({ load });

interface DialogOptions {
  /** `page` is full screen, `popup` a centred card, `sheet` a bottom sheet. */
  readonly shape?: 'page' | 'popup' | 'sheet';
  /** Only its own buttons close it. */
  readonly isLocked?: boolean;
}

@Service()
export class DialogService {
  private readonly overlays = inject(OverlayKeeper);
  private readonly injector = inject(Injector);
  private readonly state = inject(StateService);
  private readonly opened = new Set<Pick<DialogRef, 'forms' | 'isLocked'>>();
  private modals: ModalController | undefined;

  /** Shows a component in a modal. Resolves with its result, or with undefined when it was dismissed. */
  async open<C extends object>(
    kind: Type<C> | LazyDialog<C>,
    inputs: InputsOf<C> = {},
    { shape = 'page', isLocked = false }: DialogOptions = {},
  ): Promise<ResultOf<C> | undefined> {
    const dialog = new DialogRef<ResultOf<C>>();
    const closed = this.overlays
      .open(kind, async () => {
        const [modals, component] = await Promise.all([
          this.controller(),
          typeof kind === 'function' ? kind : kind.load(),
        ]);
        const element = await modals.create({
          component,
          componentProps: inputs,
          cssClass: `korvane-${shape}`,
          backdropDismiss: !isLocked,
          injector: Injector.create({ parent: this.injector, providers: [{ provide: DialogRef, useValue: dialog }] }),
        });
        dialog.attach(element, () => this.state.globalState.isLoadingScreen);
        this.opened.add(dialog);
        return element;
      })
      .finally(() => this.opened.delete(dialog));
    return Promise.race([
      dialog.resultInTap,
      closed.then(({ data }) => (data as ResultOf<C> | undefined) ?? dialog.kept),
    ]);
  }

  /** Asks once whether what is unsaved may go, in all open dialogs. */
  async mayLeave(): Promise<boolean> {
    const dialogs = [...this.opened];
    return !dialogs.some(({ isLocked }) => isLocked()) && mayLose(dialogs.flatMap(({ forms }) => forms));
  }

  /** Ionic's modal code is loaded with the first dialog, to keep it out of the initial bundle. */
  private async controller(): Promise<ModalController> {
    const { ModalController } = await import('@ionic/angular/modal-controller');
    return (this.modals ??= runInInjectionContext(this.injector, () => new ModalController()));
  }
}

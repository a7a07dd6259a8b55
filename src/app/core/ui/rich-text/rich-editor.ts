import {
  booleanAttribute,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  resource,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import type Squire from 'squire-rte';
import { AlertService } from '../../feedback/alert.service';
import { ToastService } from '../../feedback/toast.service';
import { ReloadFailed } from '../lists/reload-failed';
import { LINK, linkAddress, Tool, TOOLBARS, ToolChoice } from './tools';

/**
 * Edits formatted text: `<app-rich-editor [(text)]="form.body" />`. Only a change by the user is given back, so a text
 * that nobody touched is saved as it was stored. An emptied editor gives an empty text.
 */
@Component({
  selector: 'app-rich-editor',
  imports: [IonIcon, ReloadFailed],
  templateUrl: './rich-editor.html',
  styleUrl: './rich-editor.scss',
  encapsulation: ViewEncapsulation.None,
  // Inside a label, a tap on the text would press the first button. A link in the text is edited, not followed.
  host: { class: 'control', '(click)': '$event.preventDefault(); $event.stopPropagation()' },
})
export class RichEditor {
  /** HTML. */
  readonly text = input<string | null>();
  readonly toolbar = input<keyof typeof TOOLBARS>('full');
  readonly placeholder = input('Enter Text');
  /** For screen readers, where the placeholder does not say what the text is. */
  readonly label = input('');
  /** The least height of the text, in pixels. */
  readonly height = input(150);
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly textChange = output<string>();

  private readonly alert = inject(AlertService);
  private readonly toast = inject(ToastService);
  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  /** The text as it was last received from `text`, or emitted. */
  private readonly shown = signal<string | undefined>(undefined);

  protected readonly library = resource({ loader: () => import('./editor-library') });
  protected readonly editor = signal<Squire | undefined>(undefined);
  protected readonly tools = computed(() => TOOLBARS[this.toolbar()]);
  protected readonly active = signal<ReadonlySet<Tool>>(new Set());
  protected readonly opened = signal<Tool | undefined>(undefined);
  protected readonly isBlank = signal(true);

  constructor() {
    effect((onCleanup) => {
      if (!this.library.hasValue()) return;
      const editor = this.library.value().createEditor(this.area().nativeElement);
      editor.addEventListener('input', () => this.report(editor));
      editor.addEventListener('pathChange', () => this.markActive(editor));
      this.editor.set(editor);
      onCleanup(() => editor.destroy());
    });
    effect(() => {
      const [editor, text] = [this.editor(), this.text() ?? ''];
      // Setting what the user has just typed would move the cursor to the start.
      if (editor && text !== untracked(this.shown)) untracked(() => this.show(editor, text));
    });
  }

  /** Code that did not load needs a new start of the app, which the error handler sees to. */
  protected startAgain(): never {
    throw this.library.error()!;
  }

  protected use(tool: Tool): void {
    const editor = this.editor()!;
    this.opened.update((opened) => (tool.choices && opened !== tool ? tool : undefined));
    if (tool === LINK) return void this.toggleLink(editor);
    tool.format?.(editor, this.active().has(tool));
    this.markActive(editor);
  }

  protected choose({ apply }: ToolChoice): void {
    apply(this.editor()!);
    this.opened.set(undefined);
  }

  private async toggleLink(editor: Squire): Promise<void> {
    if (this.active().has(LINK)) return void editor.removeLink();
    const selection = editor.getSelection().cloneRange();
    const typed = await this.alert.input({ header: 'Add link' }, { type: 'url', placeholder: 'https://' });
    if (!typed) return;
    const address = linkAddress(typed);
    if (address) editor.setSelection(selection).makeLink(address);
    else this.toast.danger('Please enter a web or email address');
  }

  private show(editor: Squire, text: string): void {
    editor.setHTML(text);
    this.shown.set(text);
    this.isBlank.set(isBlank(editor.getRoot()));
  }

  private report(editor: Squire): void {
    this.isBlank.set(isBlank(editor.getRoot()));
    const text = hasContent(editor.getRoot()) ? editor.getHTML() : '';
    this.shown.set(text);
    this.textChange.emit(text);
  }

  private markActive(editor: Squire): void {
    this.active.set(new Set(this.tools().filter(({ tag }) => tag && editor.hasFormat(tag))));
  }
}

// Squire puts a zero-width space into a format that has no text yet.
const hasContent = (root: HTMLElement) =>
  /[^\s\u200b]/.test(root.textContent) || !!root.querySelector('img, hr, table');
const isBlank = (root: HTMLElement) => !hasContent(root) && !root.querySelector('li');

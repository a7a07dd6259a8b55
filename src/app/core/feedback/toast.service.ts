import { inject, SecurityContext, Service } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { Failed, Unanswered } from '../models/api-reply';
import { AppConstants } from '../base/app-constants';
import { lines, Text } from '../format/markup';

type Kind = typeof AppConstants.INFO_COLOR | typeof AppConstants.DANGER_COLOR | 'loading';

const LIFETIME = 3000;
const FADE = 500;

/** One toast at the top of the screen; a new one replaces the current one. */
@Service()
export class ToastService {
  private readonly sanitizer = inject(DomSanitizer);

  info(text: Text): void {
    this.show(text, AppConstants.INFO_COLOR);
  }

  danger(text: Text): void {
    this.show(text, AppConstants.DANGER_COLOR);
  }

  /**
   * Tells of a failed request that the flow can do without: `.catch(toast.failure)`. Any other error is thrown on. The
   * news of a step stay until the next tap: what a page reads after it must not make a success look like a failure.
   */
  readonly failure = (error: unknown): void => {
    if (!(error instanceof Failed)) throw error;
    if (error instanceof Unanswered && error.isSessionOver) return;
    if (document.querySelector('.korvane-toast .toast:not(.toast-loading, [data-seen])')) return;
    this.danger(error.message || AppConstants.CLIENT_ERROR_MESSAGE);
  };

  show(text: Text, kind: Kind = AppConstants.INFO_COLOR): void {
    const name = this.put(text, kind);
    const hide = () => this.hide(name);
    const box = document.querySelector(`.${name} .toast`);
    // A tap on the toast hides it, and still reaches the control underneath.
    const onTap = ({ clientX: x, clientY: y }: MouseEvent) => {
      box?.setAttribute('data-seen', '');
      const { left, top, right, bottom } = box?.getBoundingClientRect() ?? new DOMRect();
      if (x >= left && x <= right && y >= top && y <= bottom) hide();
    };
    document.addEventListener('click', onTap, true);
    // An open modal's backdrop covers the page, so a tap on it dismisses the toast too.
    document.addEventListener('ionBackdropTap', hide);
    setTimeout(() => {
      hide();
      document.removeEventListener('click', onTap, true);
      document.removeEventListener('ionBackdropTap', hide);
    }, LIFETIME);
  }

  /** Called when a step starts: hides the last error, if the user has tapped since it was shown. */
  retry(): void {
    const notice = document.querySelector('.korvane-toast:has(.toast-danger[data-seen])');
    if (notice) this.fade(notice);
  }

  /** Stays until `hide` is called with the name it returns. */
  loading(text: Text): string {
    return this.put(text, 'loading');
  }

  /** Does nothing when another toast has replaced the named one. */
  hide(name: string): void {
    const notice = document.getElementById(AppConstants.GLOBAL_ID);
    if (notice?.classList.contains(name)) this.fade(notice);
  }

  private fade(notice: Element): void {
    notice.className = 'korvane-toast animated fadeOut';
    setTimeout(() => notice.remove(), FADE);
  }

  private put(text: Text, kind: Kind): string {
    const name = `korvane-toast_${Math.ceil(Math.random() * 1_000_000)}`;
    document.getElementById(AppConstants.GLOBAL_ID)?.remove();

    const notice = document.createElement('div');
    notice.id = AppConstants.GLOBAL_ID;
    notice.className = `korvane-toast animated fadeIn ${name}`;
    notice.setAttribute('role', kind === AppConstants.DANGER_COLOR ? 'alert' : 'status');
    const box = document.createElement('div');
    box.className = `toast toast-${kind}`;
    const mark = document.createElement('div');
    mark.className = kind === 'loading' ? 'toast-spinner' : `toast-category ${kind}`;
    const message = document.createElement('div');
    message.innerHTML = this.sanitizer.sanitize(SecurityContext.HTML, lines(text).toString()) ?? '';
    box.append(mark, message);
    notice.append(box);
    document.body.prepend(notice);
    return name;
  }
}

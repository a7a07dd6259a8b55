import { inject, Service } from '@angular/core';
import { NavController, NavigationOptions } from '@ionic/angular/nav-controller';
import { StateService } from '../state/state.service';
import type { HandOver, Path } from './pages';

/** A page that takes a record must be given one. */
type Arguments<P extends Path> =
  undefined extends HandOver<P>
    ? [record?: HandOver<P>, options?: NavigationOptions]
    : [record: HandOver<P>, options?: NavigationOptions];

/** Opens pages, and holds the record that one page hands to the next. The compiler checks path and record. */
@Service()
export class NavParamsService {
  private readonly navigation = inject(NavController);
  private readonly store = inject(StateService);
  /** The pages in the stack that have read their record, each with the paths that show it. */
  private readonly holders: (readonly string[])[] = [];
  private abandonedRoute: string | undefined;

  private current: Readonly<Record<string, unknown>> | null = null;
  /** The holder that has the current record. */
  private owner: readonly string[] | undefined;

  /**
   * The last record handed over. It stays until it is overwritten, also when a page is opened without one, or until the
   * page that holds it is closed.
   */
  get state() {
    return this.current;
  }

  open<P extends Path>(path: P, ...[record, options]: Arguments<P>): Promise<boolean> {
    this.abandonedRoute = undefined;
    this.hand(path, record as HandOver<P>);
    // The new page will take it, also where an earlier one of the same path is only just closing.
    if (record !== undefined) this.owner = undefined;
    // eslint-disable-next-line no-restricted-syntax -- the one call that all others go through
    return options ? this.navigation.navigateForward(path, options) : this.navigation.navigateForward(path);
  }

  /** Returns to an earlier page. It has its record already, and may be given a newer one. */
  backTo<P extends Path>(path: P, record?: HandOver<P>): Promise<boolean> {
    this.abandonedRoute = undefined;
    this.hand(path, record as HandOver<P>);
    return this.navigation.navigateBack(path);
  }

  /** Gives a page a record without opening it: for one that is on its way, as with the browser's back button. */
  hand<P extends Path>(path: P, record: HandOver<P>): void {
    if (record === undefined) return;
    this.current = record as typeof this.current;
    this.owner = this.holders.find((paths) => paths.includes(path));
  }

  /** The current hand-over, for a page that reads it on every entry. It may have been meant for a later page. */
  read<P extends Path>(_path: P): Partial<NonNullable<HandOver<P>>> {
    return (this.state ?? {}) as Partial<NonNullable<HandOver<P>>>;
  }

  /** For a record that must not be acted on twice, or must not stay in memory. */
  clear(): void {
    this.current = null;
    this.owner = undefined;
  }

  /** Leaves a page that was opened without its record, as after a reload, and replaces its entry in the history. */
  backRouter(): void {
    const { previousRoute, currentRoute } = this.store;
    // Two pages that both miss their record would redirect to each other endlessly.
    const target = previousRoute === this.abandonedRoute ? undefined : previousRoute;
    this.abandonedRoute = currentRoute;
    void this.navigation.navigateBack(target ?? '/tabs', { replaceUrl: true });
  }

  /** Whether the page has its record: taken earlier, or handed over now. */
  canShow(path: string, needs: readonly string[]): boolean {
    const { state } = this;
    return (
      this.holders.some((paths) => paths.includes(path)) ||
      (!!state && needs.every((key) => state[key] !== undefined && state[key] !== null))
    );
  }

  /**
   * For `injectHandOver`. Returns the function that ends the hold, and forgets the record: the browser's "Forward" must
   * not open the page again with what has changed since.
   */
  hold(paths: readonly string[]): () => void {
    this.holders.push(paths);
    this.owner ??= paths;
    return () => {
      this.holders.splice(this.holders.indexOf(paths), 1);
      if (this.owner === paths) this.clear();
    };
  }
}

import { Component, inject } from '@angular/core';
import { CanActivateFn, Route, Routes } from '@angular/router';
import { StateService } from '../state/state.service';
import { authGuard, guestGuard, unlessKiosk } from './auth-guard';
import { NavParamsService } from './nav-params.service';
import { onEnter } from './on-enter';
import { accessOf, PageEntry } from './pages';

export type PageTable = Readonly<Record<string, PageEntry>>;

/** Replaces a page that lacks its record or its client, so that no page has to handle that. */
@Component({ selector: 'app-go-back', template: '' })
class GoBackPage {
  constructor() {
    const navParams = inject(NavParamsService);
    onEnter(() => navParams.backRouter());
  }
}

/** Builds the route tree from a flat table: each page goes under the nearest host above its path. */
export function toRoutes(table: PageTable, parent = ''): Routes {
  // Longer paths before their prefixes, fixed segments before parameters.
  const paths = Object.keys(table).sort().reverse();
  const hostOf = (path: string) => paths.find((other) => table[other]!.isHost && path.startsWith(`${other}/`)) ?? '';

  return paths
    .filter((path) => hostOf(path) === parent)
    .flatMap((path): Routes => {
      const entry = table[path]!;
      const route: Route = { path: path.slice(parent.length + 1), canActivate: guardsOf(entry) };
      const loadChildren = entry.isHost ? async () => hosting(await entry.load(), toRoutes(table, path)) : entry.load;
      const shown = { ...route, loadChildren };
      if (!entry.needs && !entry.needsClient) return [shown];
      const children = [{ path: '**', component: GoBackPage }];
      return [{ ...route, canMatch: [() => isMissing(path, entry)], children }, shown];
    });
}

function guardsOf(entry: PageEntry): CanActivateFn[] {
  if (entry.audience === 'public') return [unlessKiosk(() => true)];
  return [unlessKiosk(entry.audience === 'guest' ? guestGuard : authGuard(accessOf(entry)))];
}

function isMissing(path: string, { needs, needsClient }: PageEntry): boolean {
  if (needsClient && !inject(StateService).clientsState.management.currentItem?.id) return true;
  return !!needs && !inject(NavParamsService).canShow(path, needs);
}

/** The first route of a host's module gets the hosted pages as children. */
function hosting([shell, ...others]: Routes, pages: Routes): Routes {
  return [{ ...shell, children: [...pages, ...(shell?.children ?? [])] }, ...others];
}

import { Component, input } from '@angular/core';
import { Text } from '#core/format/markup';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { FactLine } from '#core/ui/display/fact-line';
import { NamePipe } from '#core/ui/display/name.pipe';

/** Which event a trainer's page is about. */
@Component({
  selector: 'app-event-head',
  imports: [AvatarRandomComponent, FactLine, NamePipe],
  host: { class: 'card' },
  template: `
    <header>
      <app-avatar-random-component [src]="photo()" [first]="first()" [last]="last()" [isClient]="false" [size]="48" />
      <div>
        <h2 [innerHTML]="title() | name"></h2>
        <p><app-fact-line [text]="startTime()" /></p>
      </div>
    </header>
    <dl>
      @if (isLoading() || location()) {
        <div>
          <dt>Location</dt>
          <dd [class.coming]="isLoading()" [innerHTML]="isLoading() ? '' : (location() | name)"></dd>
        </div>
      }
      @if (priceLabel(); as label) {
        <div>
          <dt>{{ label }}</dt>
          <dd [class.coming]="isLoading()">{{ isLoading() ? '' : price() }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      padding: var(--space-4);
      overflow-wrap: anywhere;
    }

    header {
      display: flex;
      gap: var(--space-3);
      align-items: center;
    }

    h2,
    p {
      margin: 0;
    }

    h2 {
      font-size: var(--text-l);
      font-weight: 600;
    }

    p,
    dt {
      color: var(--ink-soft);
      font-size: var(--text-s);
    }

    dl {
      display: flex;
      gap: var(--space-4);
      margin: var(--space-3) 0 0;
      padding-top: var(--space-3);
      border-top: 1px solid var(--line);
    }

    dl > div {
      flex: 1;
    }

    dd {
      min-height: 1.4em;
      margin: 0;
      font-weight: 500;
    }

    .coming {
      width: 60%;
      background: var(--line);
      border-radius: var(--round-s);
      animation: fade-in 0.8s ease-in-out infinite alternate;
    }
  `,
})
export class EventHead {
  readonly title = input.required<Text>();
  readonly startTime = input.required<string>();
  readonly photo = input('');
  readonly first = input('');
  readonly last = input('');
  /** HTML. */
  readonly location = input('');
  /** Without one there is no price to show. */
  readonly priceLabel = input('');
  readonly price = input('');
  readonly isLoading = input(false);
}

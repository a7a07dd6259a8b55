import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { serve } from '../../../../testing/service';
import { wordsOf } from '../../../../testing/words';
import { ApiService } from '../../remote/api.service';
import { dataOf } from '../../state/loaded-state';
import { itemState } from '../../state/item-state';
import { Loaded } from './loaded';

class SummaryService extends ApiService {}

@Component({
  imports: [Loaded],
  providers: [SummaryService],
  template: `
    <app-loaded [slice]="summary" [load]="load">
      <ng-template>{{ summary.setting.visits }} visits</ng-template>
    </app-loaded>
  `,
})
class SummaryPage {
  private readonly service = TestBed.runInInjectionContext(() => new SummaryService());
  readonly summary = itemState<{ visits: number }>();
  readonly load = async () => dataOf(await this.service.hapiGet<{ visits: number }>('summary'));
}

test('a record shows when it has come, and stays under a notice when a later load is refused', async () => {
  const answers: Record<string, unknown> = { summary: () => Response.json({ error: 'No permission' }) };
  serve(answers);
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const page = TestBed.createComponent(SummaryPage);
  const screen = page.nativeElement as HTMLElement;
  await expect.poll(() => wordsOf(screen)).toBe('No permission Try again');

  const { summary } = page.componentInstance;
  const { summary: refusal } = answers;
  answers['summary'] = { visits: 7 };
  screen.querySelector('ion-button')?.click();
  await expect.poll(() => wordsOf(screen)).toBe('7 visits');

  answers['summary'] = refusal;
  summary.markStale();
  await expect.poll(() => wordsOf(screen)).toBe('No permission Try again 7 visits');

  answers['summary'] = { visits: 8 };
  screen.querySelector('ion-button')?.click();
  await expect.poll(() => wordsOf(screen)).toBe('8 visits');
});

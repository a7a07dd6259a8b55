import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withNavigationErrorHandler } from '@angular/router';
import { ToastService } from '#core/feedback/toast.service';
import { onNavigationError } from './navigation';

it('says why a page does not open whose code could not be fetched', async () => {
  const danger = vi.fn();
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
  const loadChildren = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module'));
  TestBed.configureTestingModule({
    providers: [
      { provide: ToastService, useValue: { danger } },
      provideRouter(
        [
          { path: '', children: [] },
          { path: 'far', loadChildren },
        ],
        withNavigationErrorHandler(onNavigationError),
      ),
    ],
  });
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/');
  await expect(router.navigateByUrl('/far')).rejects.toThrow();
  await expect.poll(() => danger).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('No connection'));
  vi.unstubAllGlobals();
});

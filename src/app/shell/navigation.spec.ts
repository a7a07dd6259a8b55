import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withNavigationErrorHandler } from '@angular/router';
import { ToastService } from '#core/feedback/toast.service';
import { onNavigationError } from './navigation';

it('says why a page does not open whose code could not be fetched', async () => {
  const danger = vi.fn();
  const loadChildren = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module'));
  TestBed.configureTestingModule({
    providers: [
      { provide: ToastService, useValue: { danger } },
      provideRouter([{ path: 'far', loadChildren }], withNavigationErrorHandler(onNavigationError)),
    ],
  });
  await expect(TestBed.inject(Router).navigateByUrl('/far')).rejects.toThrow();
  expect(danger).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('No connection'));
});

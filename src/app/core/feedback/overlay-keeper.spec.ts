import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { OverlayKeeper } from './overlay-keeper';

test('a dialog whose code comes after its page was left is not shown', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: 'clients', children: [] }])] });
  const overlay = {
    present: vi.fn(() => Promise.resolve()),
    dismiss: () => Promise.resolve(true),
    onDidDismiss: () => Promise.resolve({ data: 'chosen' }),
    remove: vi.fn(),
  };
  const outcome = TestBed.inject(OverlayKeeper).open('filters', async () => {
    await TestBed.inject(Router).navigateByUrl('/clients');
    return overlay;
  });
  expect(await outcome).toEqual({});
  expect(overlay.present).not.toHaveBeenCalled();
  expect(overlay.remove).toHaveBeenCalled();
});

/*
 * Checks how downloads end when the browser cannot use the answer, and how upload answers are
 * judged. The services are real, taken from `TestBed`, while `fetch` or the server behind it is
 * replaced. Outcomes are read where a user would see them, in the toast or a new window, or from
 * the verdict of `judge`.
 */
import { TestBed } from '@angular/core/testing';
import { AlertService } from '#core/feedback/alert.service';
import { AppConstants } from '#core/base/app-constants';
import { SharedDocument } from '#core/models/clients/shared-document';
import { judge } from '#core/models/api-reply';
import { StorageService } from '#core/storage/storage.service';
import { noNetwork, serve } from '../../../testing/service';
import { DocumentRequestsService } from './document-requests.service';
import { SharedDocumentService } from './shared-document.service';

const toast = () => document.getElementById(AppConstants.GLOBAL_ID)?.textContent;

describe('a download that the browser may not read', () => {
  // Each run has no network, a user who agrees to any question, and a stored session token. The
  // address is therefore the only thing that differs between the two tests.
  async function download(address: string) {
    const open = vi.fn();
    vi.stubGlobal('open', open);
    TestBed.overrideProvider(AlertService, { useValue: { confirm: async () => true } });
    vi.stubGlobal('fetch', async () => noNetwork());
    vi.spyOn(TestBed.inject(StorageService), 'getToken').mockReturnValue('s3cret');
    await TestBed.inject(SharedDocumentService).download(SharedDocument.pdf('Payment 7.pdf', address), true);
    return open;
  }

  it('opens in a new window once the user agrees', async () => {
    const address = 'https://files.example/7.pdf';
    expect(await download(address)).toHaveBeenLastCalledWith(address, '_blank', 'noopener');
  });

  it('fails when its address carries the session token', async () => {
    const open = await download('https://files.example/receipt?id=7&t=s3cret');
    // The arguments of all calls are joined, so this also holds when no window was opened. The
    // toast is what proves the failure.
    expect(open.mock.calls.flat().join()).not.toContain('s3cret');
    expect(toast()).toBe(AppConstants.CLIENT_ERROR_MESSAGE);
  });
});

// The answer has status 200, so only its content type tells that it is not the document.
it('does not save a login page as the document', async () => {
  vi.stubGlobal('fetch', async () => new Response('<form>', { headers: { 'Content-Type': 'text/html' } }));
  await TestBed.inject(SharedDocumentService).download(SharedDocument.pdf('Plan.pdf', '/plan'));
  expect(toast()).toBe(AppConstants.CLIENT_ERROR_MESSAGE);
});

// A success status counts as done unless the JSON carries an error, so neither an unreadable body
// nor an empty record is a refusal.
it.each([
  ['a body that is no JSON', new Response('ok'), 'done'],
  ['an empty record', Response.json({}), 'done'],
  ['an error', Response.json({ error: 'Too large' }), 'refused'],
  ['another status', new Response(null, { status: 413 }), 'refused'],
])('judges an upload that is answered with %s', async (_, answer, verdict) => {
  const asked = serve({ upload_file: answer });
  const file = { filename: 'Back', extention: 'png', size: '0.00 kb', content: new File(['x'], 'IMG_1.png') };
  const target = { action: 'upload_file', clientId: '3', assessmentId: '9', isShared: true };
  expect(judge(await TestBed.inject(DocumentRequestsService).uploadFile(file, target)).is).toBe(verdict);
  expect(asked[0]?.body).toMatchObject({ client_id: '3', assessment_id: '9', is_shared: '1' });
  // The name comes from the typed `Back` and the extension `png`, not from the picked `IMG_1.png`.
  expect(asked[0]?.body['attached_file']).toHaveProperty('name', 'Back.png');
});

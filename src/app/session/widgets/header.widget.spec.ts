/*
 * Checks which icons the header shows for different users, modules and business settings, by
 * answering its requests with prepared data and reading the rendered icon names in order. The
 * module and the user are put in storage before the component is created, because the header
 * starts loading while it is being built.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { User } from '#core/models/account/user';
import { StorageService } from '#core/storage/storage.service';
import { serve } from '../../../testing/service';
import { HeaderComponent } from './header.widget';

const owner = { id: '1' };
/**
 * The empty permissions are what withholds the messages button; the chat button depends on the
 * setting alone.
 */
const staff = { id: '1', trainer_id: '2', trainer_permissions: {} };
const [CHAT, MESSAGES] = ['chatbubbles-outline', 'mail-outline'];

afterEach(() => vi.unstubAllGlobals());

it.each<[string, object, string, unknown, string[]]>([
  ['the owner', owner, 'pts', {}, [CHAT, MESSAGES]],
  ['staff without the right to message', staff, 'pts', {}, [CHAT]],
  ['a client', owner, User.CLIENT_MODULE, {}, [CHAT, MESSAGES]],
  ['a business without chat', owner, 'pts', { disable_chat: 1 }, [MESSAGES]],
  ['a business that says nothing of its chat', owner, 'pts', undefined, [CHAT, MESSAGES]],
])('shows the buttons of %s', async (_, user, module, settings, icons) => {
  const asked = serve({
    unread_messages: '0',
    get_client_chat_data: {},
    get_trainer_chat_data: {},
    pt_settings: settings,
    client_pt_settings: settings,
  });
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideRouter([])] });
  const storage = TestBed.inject(StorageService);
  storage.setModule(module);
  storage.setUser(new User(user));
  const header = TestBed.createComponent(HeaderComponent);
  // The chat button appears once its setting has been answered, so the icons are read after three
  // requests were made and the view has settled.
  await expect.poll(() => asked).toHaveLength(3);
  await header.whenStable();
  const shown = [...(header.nativeElement as HTMLElement).querySelectorAll('ion-icon')];
  expect(shown.map((icon) => icon.getAttribute('name'))).toEqual(icons);
});

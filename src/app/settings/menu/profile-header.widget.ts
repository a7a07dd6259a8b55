/*
 * Shows the photo, the name and a few lines of contact or business text for the signed-in user,
 * and starts the change of the photo. The user comes from the global state, while the parent
 * supplies the family accounts. For clients the heading depends on that list: a skeleton until it
 * arrives, an account switch if it has entries, and the plain name if it is empty. Staff get an
 * empty list in the template, so their name appears without waiting.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { PersonHeader } from '#clients/widgets/person-header.widget';
import { FileService } from '#core/ui/pickers/file.service';
import { fullName } from '#core/format/words';
import { PhotoAction } from '#core/models/account/photo-action';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Badge } from '#core/ui/display/badge';
import { NamePipe, ServerPipe } from '#core/ui/display/name.pipe';
import { OtherAccount } from '#session/data/account.service';
import { OwnUserService } from '#session/data/own-user.service';
import { AccountSwitch } from './account-switch.widget';

/** Who is signed in, and to which business. */
@Component({
  selector: 'app-profile-header',
  imports: [AccountSwitch, Badge, IonSkeletonText, NamePipe, PersonHeader, ServerPipe],
  template: `
    @let me = user();
    @let family = isClientApp() ? accounts() : [];
    <app-person-header
      [person]="{ photo: me.photo, first: me.first, last: me.last, color: me.avatar_color, isStaff: !isClientApp() }"
      (changePhoto)="openAvatarAction()"
    >
      @if (!me.is_client && me.billing_plan) {
        <app-badge tone="brand"><span [innerHTML]="me.billing_plan | server"></span></app-badge>
      }
      @if (!family) {
        <ion-skeleton-text animated />
      } @else if (family.length) {
        <app-account-switch [accounts]="family" />
      } @else {
        <h2 [innerHTML]="name() | name"></h2>
      }
      @for (line of lines(); track $index) {
        <span class="text-soft" [innerHTML]="line | name"></span>
      }
    </app-person-header>
  `,
  styles: `
    h2,
    ion-skeleton-text {
      margin: 0;
      font-size: var(--text-xl);
      font-weight: 700;
    }

    ion-skeleton-text {
      width: 50%;
      height: 1.2em;
    }
  `,
})
export class ProfileHeader {
  /**
   * Undefined means not loaded yet and an empty list means no family accounts. Keep the two apart,
   * since a client whose list stays undefined sees the skeleton for good.
   */
  readonly accounts = input<readonly OtherAccount[]>();

  private readonly fileService = inject(FileService);
  private readonly ownUser = inject(OwnUserService);
  private readonly state = inject(StateService);
  private readonly storage = inject(StorageService);

  protected readonly isClientApp = computed(() => this.storage.isClientApp());
  protected readonly user = computed(() => this.state.globalState.user);
  protected readonly name = computed(() => fullName(this.user()));
  /**
   * Staff get one line, the business name or else the country. Clients get up to two, the phones
   * and the business they are signed in to, and empty ones are dropped so that no blank line is
   * drawn.
   */
  protected readonly lines = computed(() => {
    const { phone1, phone2, business_name, country_name } = this.user();
    if (!this.isClientApp()) return [business_name || country_name];
    // Filtering before the join avoids a stray separator: with only `phone2` set, the result is
    // that number alone, and with neither it is an empty text that the next filter removes.
    const phones = [phone1, phone2].filter(Boolean).join(' / ');
    return [phones, business_name && `Signed in to ${business_name}`].filter(Boolean);
  });

  protected openAvatarAction(): void {
    const action = this.isClientApp() ? PhotoAction.SET_CLIENT_PROFILE_AVATAR : PhotoAction.SET_TRAINER_PROFILE_AVATAR;
    // Without the id of a staff member, the server would change the owner's photo.
    const { photo, trainer_id } = this.user();
    // `onAvatarChange` is passed as a bare function, so it has to work without being called on
    // `ownUser`. The result of the call is not awaited.
    void this.fileService.openAvatarActionSheet(photo, action, this.ownUser.onAvatarChange, trainer_id);
  }
}

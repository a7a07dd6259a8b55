import { Component, computed, inject, input, model, resource } from '@angular/core';
import { ClientFamilyService } from '#clients/data/client-family.service';
import { injectPickClients } from '#clients/widgets/pick-clients';
import { TrainerService } from '#core/data/trainer.service';
import { injectRun } from '#core/feedback/run';
import { isTrainer, Trainer } from '#core/models/account/trainer';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { TapRow } from '#core/ui/form/tap-row';

const NO_TRAINER = Trainer.NO_ASSIGNED_TRAINER.id;

/** The trainer's id, or the id that stands for "no trainer". */
export const trainerChoice = (id: string | null | undefined) => id || NO_TRAINER;
/** The server reads a missing trainer as none. */
export const trainerField = (id: string) => (id === NO_TRAINER ? {} : { assigned_by_trainer_id: id });

/** Two rows of an editor: who assigned the package or membership, and who in the family shares it. */
@Component({
  selector: 'app-holding-people',
  imports: [Choice, Field, TapRow],
  template: `
    <app-field label="Assigned by trainer">
      <app-choice [options]="trainers()" [(chosen)]="trainerId" [disabled]="disabled() || staff.isLoading()" />
    </app-field>
    <app-tap-row
      label="Share with family members"
      [value]="familyMembersSelected().length + ' members selected'"
      [disabled]="disabled()"
      (open)="pickMembers()"
    />
  `,
})
export class HoldingPeople {
  readonly clientId = input.required<string>();
  readonly trainerId = model.required<string>();
  readonly familyMembersSelected = model.required<readonly string[]>();
  readonly disabled = input(false);

  private readonly familyService = inject(ClientFamilyService);
  private readonly trainerService = inject(TrainerService);
  private readonly pick = injectPickClients();
  private readonly run = injectRun();

  protected readonly staff = resource({ loader: () => this.trainerService.getAllWithDefault() });
  protected readonly trainers = computed(() =>
    (this.staff.hasValue() ? this.staff.value() : [])
      .filter(isTrainer)
      .map(({ id, first_name, last_name }) => ({ id, name: [first_name, last_name].filter(Boolean).join(' ') })),
  );

  protected async pickMembers(): Promise<void> {
    const family = await this.run.load(() => this.familyService.getFamilyAccounts(this.clientId()));
    if (!family) return;
    const members = family.map((member) => ({ ...member, full_name: `${member.first} ${member.last}` }));
    const ids = await this.pick.members(members, this.familyMembersSelected());
    if (ids) this.familyMembersSelected.set(ids);
  }
}

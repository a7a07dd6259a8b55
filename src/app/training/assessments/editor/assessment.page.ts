import { Component, computed, inject, OnInit, signal, viewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { isSameId } from '#core/base/records-by-id';
import { AlertService } from '#core/feedback/alert.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Client } from '#core/models/clients/client';
import { Assessment } from '#core/models/training/assessment';
import { canLeave } from '#core/page/can-leave';
import { injectDraft } from '#core/feedback/draft';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { Placeholder } from '#core/ui/lists/placeholder';
import { PickedFile } from '#documents/data/documents';
import { UserService } from '#session/data/user.service';
import { AssessmentService } from '../assessment.service';
import { assessmentOf, formOf } from './assessment-form';
import { AssessmentBasicInfoComponent } from './basic-info.widget';
import { AssessmentCustomFieldsComponent } from './custom-fields.widget';
import { AssessmentGirthComponent } from './girth.widget';
import { injectLoadOpening, Opening } from './opening';
import { injectSaveAssessment } from './saving';
import { AssessmentSkinFoldsComponent } from './skin-folds.widget';
import { AssessmentUploadsComponent } from './uploads.widget';

export interface OpenedAssessment {
  /** An empty one for a new assessment. */
  readonly assessment: Assessment;
  /** For the list, which finds it again when the browser's back button returns there. */
  readonly client?: Client;
}

const FORM_TABS = [
  { key: Assessment.BASIC_INFO_TAB, title: 'Info' },
  { key: Assessment.GIRTH_TAB, title: 'Girth' },
  { key: Assessment.SKIN_FOLDS_TAB, title: 'Skin folds' },
  { key: Assessment.CUSTOM_FIELDS_TAB, title: 'Custom fields' },
  { key: Assessment.UPLOAD_TAB, title: 'Uploads' },
];

/** One assessment of the selected client, for a trainer and for the client alike. */
@Component({
  selector: 'app-assessment',
  imports: [
    AssessmentBasicInfoComponent,
    AssessmentCustomFieldsComponent,
    AssessmentGirthComponent,
    AssessmentSkinFoldsComponent,
    AssessmentUploadsComponent,
    Face,
    Frame,
    IonButton,
    IonIcon,
    Pane,
    Placeholder,
    Tabbed,
  ],
  templateUrl: './assessment.page.html',
})
export class AssessmentPage implements OnInit {
  private readonly alert = inject(AlertService);
  private readonly assessmentService = inject(AssessmentService);
  private readonly navigation = inject(NavController);
  private readonly navParams = inject(NavParamsService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  private readonly isClientApp = inject(StorageService).isClientApp();
  /** Read now: a "Back" that is taken back counts as a change of route too. */
  private readonly origin = this.state.previousRoute || '/tabs/dashboard';
  private readonly handed = injectHandOver('/assessment', '/my-assessment').assessment;
  private readonly loadOpening = injectLoadOpening();
  private readonly run = injectRun();
  private readonly customFields = viewChild(AssessmentCustomFieldsComponent);
  private readonly uploads = viewChild(AssessmentUploadsComponent);

  protected readonly Assessment = Assessment;
  protected readonly FORM_TABS = FORM_TABS;
  private readonly id = signal(this.handed.id ?? '');
  protected readonly opening = signal<Opening | undefined>(undefined);
  protected readonly client = computed(
    () => this.opening()?.person ?? this.state.clientsState.assessments.clientSelected,
  );
  protected readonly draft = injectDraft({
    load: async () => {
      const opening = await this.loadOpening(this.id(), this.client());
      this.opening.set(opening);
      return formOf(opening.assessment);
    },
  });
  protected readonly assessment = computed(() =>
    this.draft.slice.isInit ? assessmentOf(this.draft.record()) : this.handed,
  );
  protected readonly filesForUpload = signal<readonly PickedFile[]>([]);
  protected readonly errorFields = signal<ReadonlySet<string>>(new Set());
  protected readonly activeTab = signal<string>(Assessment.BASIC_INFO_TAB);
  private readonly isRemoved = signal(false);
  private readonly save = injectSaveAssessment({
    draft: this.draft,
    id: this.id,
    client: this.client,
    filesForUpload: this.filesForUpload,
  });

  protected readonly viewOnly = computed(
    () => this.isClientApp && !this.state.globalState.clientSettings.allow_editing_clients_assessments,
  );
  /** The row of the list, which shows until the record has loaded, holds only a part of it. */
  protected readonly isLocked = computed(() => this.viewOnly() || !this.draft.slice.isInit);
  /** Asked by the router, so that the browser's back button asks too. */
  readonly canLeave = injectMayLeave(
    () => !this.viewOnly() && !this.isRemoved() && (this.draft.isChanged() || this.filesForUpload().length > 0),
  );
  protected readonly addLabel = computed(() => {
    if (this.activeTab() === Assessment.UPLOAD_TAB) return 'Upload file';
    return this.activeTab() === Assessment.CUSTOM_FIELDS_TAB && !this.isClientApp ? 'Add custom field' : '';
  });

  ngOnInit(): void {
    if (this.isClientApp) void this.userService.getClientSettings();
  }

  protected readonly load = () => void this.draft.slice.load(this.draft.load);

  protected set(assessment: Assessment): void {
    Object.assign(this.draft.record(), formOf(assessment));
  }

  protected onAdd(): void {
    if (this.activeTab() === Assessment.UPLOAD_TAB) void this.uploads()?.onUpload();
    else void this.customFields()?.openCustomFieldForm();
  }

  protected async usePreviousAssessment(): Promise<void> {
    const previous = this.opening()?.previousAssessment;
    const message = 'Are you sure you want to set all the same values as the previous record?';
    if (!previous || !(await this.alert.confirm({ message }))) return;
    const { id, client_id, clientAge, clientGender, fat_method, customs } = this.assessment();
    this.set(
      previous.with({
        id,
        date: formatDate(),
        client_id,
        clientAge,
        clientGender,
        fat_method: previous.fat_method || fat_method,
        // The business may have added or removed fields since.
        customs: customs.map((field) => ({
          ...field,
          value: (previous.customs.find(({ id }) => isSameId(id, field.id)) ?? field).value,
        })),
      }),
    );
  }

  protected async onSave(): Promise<void> {
    const day = toDay(this.assessment().date);
    const isValid = !!day && day <= formatDate();
    this.errorFields.set(new Set(isValid ? [] : ['date']));
    if (!isValid) {
      this.activeTab.set(Assessment.BASIC_INFO_TAB);
      return this.toast.danger('Unable to select date in the future');
    }
    // Of the pending files, some may have been uploaded.
    const done = this.handed.id ? 'Assessment has been edited' : 'Assessment has been added';
    if (!(await this.save(done, this.onBack))) this.uploads()?.markStale();
  }

  protected onRemove(): void {
    const { assessments, management } = this.state.clientsState;
    void this.run({
      removes: true,
      ask: { header: 'Remove Assessment', message: 'Are you sure you want to remove this assessment' },
      send: () => this.assessmentService.delete(this.assessment().id ?? ''),
      done: 'Assessment has been removed successfully',
      refused: 'Unable to remove this assessment',
      stale: [assessments, management.summary],
      next: () => {
        this.isRemoved.set(true);
        this.onBack();
      },
    });
  }

  /** Returns to the full address, whose `returnUrl` tells the list where its own back button leads. */
  protected readonly onBack = (): void => {
    this.navParams.hand('/client-assessments', { client: this.client() });
    void this.navigation.navigateBack(this.origin);
  };
}

export const AssessmentPageModule: Routes = [{ path: '', component: AssessmentPage, canDeactivate: [canLeave] }];

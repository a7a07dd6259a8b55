import { Client } from '../models/clients/client';
import { ClientFormAnswer } from '../models/forms/client-forms';
import { ClientPaymentMethod } from '../models/payments/client-payment-method';
import { KioskSettings } from '../models/clients/kiosk-settings';
import { PaymentGateway } from '../models/payments/payment-gateway';
import { Raw } from '../models/record';
import { RecurringPayment } from '../models/payments/recurring-payment';
import { Setting } from '../models/settings/setting';
import { SharedDocument } from '../models/clients/shared-document';
import { ApiActionResult, ApiReply } from '../remote/api-reply';
import { ApiService } from '../remote/api.service';
import {
  CheckInRecord,
  ClientGroup,
  ClientNote,
  ClientRecurringPayment,
  ClientsByGroup,
  FamilyMember,
  InactiveStatus,
  LoginForm,
  LoginSetting,
  MyFiles,
  PauseChoices,
  PaymentOnline,
  SavedClient,
} from './client-answers';
import { RecurringPaymentRecord, toRecurringPaymentRow } from './recurring-payment-row';
import { WorkoutHistoryDetail, WorkoutHistoryList } from './workout-history';

type Done = ApiActionResult;

interface ClientScheduleRecord extends Raw {
  readonly id: string;
  readonly name: string;
  readonly payment_start_date: string;
  /** Days. */
  readonly payment_term_period: number | string;
}

interface WorkoutQuestion {
  readonly clientId?: string;
  readonly sort?: 'asc' | 'desc';
  readonly limit?: number;
  readonly offset?: number;
  readonly assigned_before_date?: string | null;
  readonly assigned_after_date?: string | null;
}

const PAGE = 20;

/**
 * What the remote service answers and does for one client. Operations give the answer, with its member as `data`.
 * Screens reach them through `ClientService`.
 */
export abstract class ClientActions extends ApiService {
  // The record

  getClientInfo = (client_id: string) => this.hapiGet<object>(Client.GET_CLIENT_INFO_REQUEST, { client_id });
  /** Keyed by id: see `Client.getCustomFieldsArray`. */
  getCustomFields = () => this.hapiGet<object>(Client.GET_CUSTOM_FIELDS_REQUEST);
  getSummary = (summary_client_id: string) => this.hapiGet<Raw>(Client.SUMMARY_REQUEST, { summary_client_id });
  /** Events keyed by id, 20 a page, as those of `getPastEvents`. */
  getUpcomingEvents = (client_id: string, page: number) =>
    this.hapiGet<Readonly<Record<string, object>>>(Client.UPCOMING_EVENTS_REQUEST, { client_id, page });
  getPastEvents = (client_id: string, page: number) =>
    this.hapiGet<Readonly<Record<string, object>>>(Client.PAST_EVENTS_REQUEST, { client_id, page });
  /** With `cid` only the members that are sent change; without it there is a new client. */
  save = (client: object) => this.hapiSet<SavedClient>(Client.API_REQUEST, client);
  saveInactiveStatus = (change: object) => this.hapiSet<InactiveStatus>(Client.CLIENT_STATUS, change);
  saveExtendFields = ({ goals, injuries, medical_conditions, plan, nutrition }: Client, client_id: string) =>
    this.hapiSet<Done>(Client.SET_EXTEND_FIELDS_REQUEST, {
      goals,
      injuries,
      medical_conditions,
      plan,
      nutrition,
      client_id,
    });
  saveBilling = (address: object) => this.hapiSet<Done>(Client.BILLING_ADDRESS_REQUEST, address);
  setClientClearForceDate = (change: { readonly client_id: string }) =>
    this.hapiSet<Done>(Client.CLIENT_CLEAR_FORCE_DATE, change);
  delete = (id: string) => this.hapiDelete(Client.API_REQUEST, id);

  // Notes

  getNotes = (client_id: string) => this.hapiGet<readonly ClientNote[]>(Client.GET_NOTES_REQUEST, { client_id });
  saveNote = ({ id, note_body }: Partial<ClientNote>, client_id: string) =>
    this.hapiSet<Done & { readonly new_note?: ClientNote }>(Client.NOTE_REQUEST, {
      client_id,
      note_body,
      ...(id && { note_id: id }),
    });
  deleteNote = (id: string) => this.hapiDelete(Client.NOTE_REQUEST, id);
  undoNote = (note_id: string, client_id: string) =>
    this.hapiSet<Done>(Client.UNDO_NOTE_REQUEST, { note_id, client_id });

  // Files

  getClientFiles = (cid: string) => this.hapiGet<readonly object[]>(Client.FILES_REQUEST, { cid });
  saveClientFile = (client_id: string, file: SharedDocument, action?: string) =>
    this.hapiSet<Done>(Client.FILES_REQUEST, {
      client_id,
      file_id: file.id,
      public_filename: file.public_filename,
      is_shared: file.is_shared,
      rotate: action === SharedDocument.ROTATE_ACTION && file.rotate,
    });
  deleteClientFile = (id: string) => this.hapiDelete(Client.FILES_REQUEST, id);
  getMyFiles = () =>
    this.read(Client.MY_FILES, {}, (files: Partial<Record<keyof MyFiles, readonly object[]>>): MyFiles => {
      const documents = (list: readonly object[] = []) => list.map((file) => new SharedDocument(file));
      return {
        shared_globally: documents(files.shared_globally),
        shared_individually: documents(files.shared_individually),
      };
    });
  getQuestionnairesFiles = (cid: string) => this.hapiGet<readonly object[]>('waivers_questionnaires_files', { cid });

  // Family, login and groups

  getFamilyAccounts = (client_id: string) =>
    this.hapiGet<readonly FamilyMember[]>(Client.GET_FAMILY_ACCOUNTS_REQUEST, { client_id });
  saveFamilyAccount = (member: object) => this.hapiSet<Done>(Client.SET_FAMILY_ACCOUNT_REQUEST, member);
  deleteFamilyAccount = (id: string) => this.hapiDelete(Client.DELETE_FAMILY_ACCOUNT_REQUEST, id);

  getLoginSetting = (cid: string) => this.hapiGet<LoginSetting>(Client.LOGIN_MANAGE_REQUEST, { cid });
  saveLoginSetting = (cid: string, { email, isSetLogin, is_view_email, suspend_access, password }: LoginForm) =>
    this.hapiSet<Done>(Client.LOGIN_MANAGE_REQUEST, {
      cid,
      email,
      ...(isSetLogin
        ? { email_details: is_view_email, suspend_access, ...(password && { password }) }
        : { password: false }),
    });
  /** HTML. */
  getLoginMail = (cid: string, password: string, email: string) =>
    this.hapiGet<string>(Client.GET_LOGIN_MAIL_REQUEST, { cid, password, email });
  sendActivationEmail = (client_id: string) => this.hapiSet<Done>(Client.SEND_ACTIVATION_EMAIL, { client_id });
  sendResetPasswordEmail = (email: string, pt_id: string) =>
    this.hapiSet<Done>(Client.SEND_PASSWORD_RESET_EMAIL, { email, mode: 'clients', pt_id });
  sendClientRestorePassword = (client_id: string, isReactivated = false) =>
    this.hapiSet<Done>(Client.CLIENT_RESTORE_PASSWORD, { client_id, reactivate: isReactivated ? 1 : 0 });

  getClientsGroups = () => this.hapiGet<readonly ClientGroup[]>(Client.CLIENTS_GROUPS);
  getClientsByGroup = (get_params: object) =>
    this.hapiGet<ClientsByGroup | readonly []>(Client.GET_CLIENTS_BY_GROUPS, { get_params });
  editClientsGroup = (change: object) => this.hapiSet<Done>(Client.EDIT_CLIENTS_GROUP, change);
  saveClientGroups = (groups: object) => this.hapiSet<Done>(Client.SAVE_CLIENT_GROUPS, groups);

  // Messages, forms and check-ins

  getNotification = (cid: string) => this.hapiGet<Raw>(Client.NOTIFICATION_REQUEST, { cid });
  getNotificationSettingsText = (cid: string) => this.hapiGet<Raw>(Client.NOTIFICATION_SETTINGS_TEXT_REQUEST, { cid });
  saveNotification = (reminders: object) => this.hapiSet<Done>(Client.NOTIFICATION_REQUEST, reminders);
  getCommunicationPreferences = (client_id: string) =>
    this.hapiGet<Raw>(Client.GET_COMMUNICATION_PREFERENCES_REQUEST, { client_id });
  saveCommunicationPreferences = (preferences: object) =>
    this.hapiSet<Done>(Client.SET_COMMUNICATION_PREFERENCES_REQUEST, preferences);
  getMessagingData = (client_id: string) => this.hapiGet<Raw>(Client.GET_MESSAGING_DATA_REQUEST, { client_id });
  sendMessage = (message: object) => this.hapiSet<Done>(Client.SEND_MESSAGE_REQUEST, message);

  getAswersQuestions = (cid: string) => this.hapiGet<readonly ClientFormAnswer[]>(Client.ANSWERS_QUESTIONS, { cid });
  setAswersQuestions = (answers: object) => this.hapiSet<Done>(Client.ANSWERS_QUESTIONS, answers);
  deleteAswersQuestions = (id: string) => this.hapiDelete(Client.ANSWERS_QUESTIONS, id);

  getCheckInRecords = (client_id: string, offset: number) =>
    this.hapiGet<readonly CheckInRecord[]>(KioskSettings.GET_KIOSK_RECORD_REQUEST, { client_id, offset, limit: 10 });
  deleteCheckInRecords = (id: string) => this.hapiDelete(KioskSettings.DELETE_KIOSK_RECORD_REQUEST, id);

  // Recurring payments

  /** The signed-in client's own when no client is named. */
  getRecurringPayments = (cid: string | undefined, offset: number) =>
    this.read(
      Client.RECURRING_PAYMENTS_REQUEST,
      { offset, limit: PAGE, ...(cid && { cid }) },
      (rows: readonly RecurringPaymentRecord[]) => rows.map(toRecurringPaymentRow),
    );

  addRecurringPayment = (payment: RecurringPayment) => this.hapiSet<Done>(Client.RECURRING_PAYMENT_REQUEST, payment);
  deleteRecurringPayment = (id: string) => this.manageRecurring(id, Client.MANAGE_DELETE_RECURRING);
  cancelRecurringPayment = (id: string) => this.manageRecurring(id, Client.MANAGE_CANCEL_RECURRING);
  resumeRecurringPayment = (id: string) => this.manageRecurring(id, Client.MANAGE_RESUME_RECURRING);
  /** From and to are keys of `getRecurringPeriods`; without dates it pauses until it is resumed. */
  pauseRecurringPayment = (id: string, set_pause_dates: boolean, pause_from_id?: string, pause_to_id?: string) =>
    this.manageRecurring(id, Client.MANAGE_PAUSE_RECURRING, {
      set_pause_dates,
      ...(set_pause_dates && { pause_from_id, pause_to_id }),
    });
  saveRecurringPaymentAmount = (id: string, payment_amount: number) =>
    this.hapiSet<Done>(Client.RECURRING_PAYMENT_AMOUNT_REQUEST, { id, payment_amount });
  saveRecurringPaymentCategory = (id: string, payment_category_id: string) =>
    this.hapiSet<Done>(Client.RECURRING_PAYMENT_CATEGORY_REQUEST, { id, payment_category_id });

  getRecurringPeriods = (rec_payment_id: string) =>
    this.hapiGet<PauseChoices>(Client.PAYMENT_PERIODS_DATES_REQUEST, { rec_payment_id });
  savePaymentPeriodAmount = (id: string, new_price: number) =>
    this.managePeriod(id, Client.MANAGE_SAVE_PAYMENT_PERIOD, { new_price });
  deletePaymentPeriod = (id: string) => this.managePeriod(id, Client.MANAGE_DELETE_PAYMENT_PERIOD);
  resumePaymentPeriod = (id: string) => this.managePeriod(id, Client.MANAGE_RESUME_PAYMENT_PERIOD);
  /** Its `success`, like its `error`, is a text to show. */
  retryRecurringPeriod = (item_id: string) => this.hapiSet<Done>(Client.RETRY_CHARGE_REQUEST, { item_id });
  stopRetriesPeriod = (period_id: string) => this.hapiSet<Done>(Client.STOP_AUTO_RETRIES, { period_id });
  skipPaymentPeriod = (period_id: string) => this.hapiSet<Done>(Client.SKIP_PAYMENT_PERIOD, { period_id });

  // Payments

  getPastPayments = (cid: string, offset: number) =>
    this.hapiGet<readonly Raw[]>(Client.PAST_CLIENTPAY_PAYMENTS_REQUEST, { cid, offset, limit: PAGE });
  getClientPaymentTypes = (members: object = { cid: null }) =>
    this.hapiGet<readonly { readonly value: string; readonly title: string }[]>('client_payments_types', {
      offset: 0,
      limit: PAGE,
      ...members,
    });
  getPaymentOnline = () => this.read(Client.PAYMENT_ONLINE, {}, (member: object) => new PaymentOnline(member));
  getPaymentMethods = () =>
    this.read(
      PaymentGateway.CLIENT_PAYMETHODS_REQUEST,
      {},
      (member: { readonly paymethod_data?: object }) => new ClientPaymentMethod(member.paymethod_data),
    );
  saveClientPayment = (payment: { readonly amount: string; readonly notes?: string }) =>
    this.hapiSet<Done>('save_client_payment', payment);
  getClientRecurringPayments = (members: object = {}) =>
    this.read('client_recurring_payments', members, (rows: readonly ClientScheduleRecord[]) =>
      rows.map((row): ClientRecurringPayment => ({
        ...row,
        startDate: row.payment_start_date.slice(0, 'yyyy-MM-dd'.length),
        termPeriod: Number(row.payment_term_period) / 7,
      })),
    );

  // Workouts

  getClientWorkouts = ({ clientId, sort = 'asc', limit = 10, offset = 0, ...dates }: WorkoutQuestion) =>
    this.hapiGet<readonly Raw[]>(Client.GET_CLIENT_WORKOUTS_REQUEST, {
      ...(clientId && { client_id: clientId }),
      sort,
      limit,
      offset,
      ...dates,
    });
  getClientUnscheduledWorkout = (members: object) =>
    this.hapiGet<readonly Raw[]>(Client.GET_CLIENT_UNSCHEDULED_WORKOUTS, members);
  getClientWorkoutEmail = (client_id: string, workout_id: string) =>
    this.hapiGet<{ readonly email_body?: string }>(Client.GET_CLIENT_WORKOUT_EMAIL_REQUEST, { client_id, workout_id });
  setWorkoutAssignsDays = (client_id: string, workout_id: string, assigned_days: readonly string[]) =>
    this.hapiSet<Done>(Client.SET_WORKOUT_ASSIGNS_DAYS_REQUEST, { client_id, workout_id, assigned_days });

  // Mind the order: these three name the plan first, and the four after them the client.
  getClientWorkoutHistory = (workout_id: string, client_id: string) =>
    this.read(
      Client.GET_WORKOUT_HISTORY_LIST_REQUEST,
      { get_params: { workout_id, client_id } },
      (member: object) => new WorkoutHistoryList(member),
    );
  getClientWorkoutHistoryDetail = (workout_id: string, client_id: string, date_history: string) =>
    this.read(
      Client.GET_WORKOUT_HISTORY_DETAILS_REQUEST,
      { get_params: { workout_id, client_id, date_history } },
      (member: object) => new WorkoutHistoryDetail(member),
    );
  deleteClientWorkoutHistoryDetail = (workout_id: string, client_id: string, date_history: string) =>
    this.hapiDelete(Client.DELETE_WORKOUT_HISTORY_DETAILS_REQUEST, { workout_id, client_id, date_history });
  getWorkoutHistoryList = (clientId: string, workoutId: string) => this.getClientWorkoutHistory(workoutId, clientId);
  getWorkoutHistoryDetails = (clientId: string, workoutId: string, day: string) =>
    this.getClientWorkoutHistoryDetail(workoutId, clientId, day);
  getPreviousRecord = (client_id: string, workout_id: string) =>
    this.hapiGet<Raw>(Client.GET_PREVIOUS_RECORD_REQUEST, { get_params: { client_id, workout_id } });
  deleteRecordedHistory = (clientId: string, workoutId: string, day: string) =>
    this.deleteClientWorkoutHistoryDetail(workoutId, clientId, day);

  /** What the trainer lets the signed-in client see of the exercises. */
  getMyPTSettings = (members: object = {}) =>
    this.read(
      Setting.CLIENT_CODE,
      { mode: 'pt', fields: ['hide_watch_exercise_video'], ...members },
      (member: object) => new Setting(member),
    );

  // Nutrition plans

  /** All of them: nobody has that many. */
  getClientNutritions = (client_id: string) =>
    this.hapiGet<readonly Raw[]>(Client.GET_CLIENT_NUTRITION_PLANS_REQUEST, { client_id, offset: 0, limit: 100_000 });
  getClientNutritionEmailTemplate = (client_id: string) =>
    this.hapiGet<{ readonly email_body?: string }>(Client.GET_CLIENT_NUTRITION_PLANS_EMAIL_TEMPLATE_REQUEST, {
      client_id,
    });
  setClientNutrition = (client_id: string, nutrition: unknown) =>
    this.hapiSet<Done>(Client.SET_CLIENT_NUTRITION_REQUEST, { client_id, nutrition });
  setNutritionAssignsDays = (client_id: string, nutrition_id: string, assigned_days: readonly string[]) =>
    this.hapiSet<Done>(Client.SET_CLIENT_NUTRITION_PLAN_ASSIGNED_DAYS_REQUEST, {
      client_id,
      nutrition_id,
      assigned_days,
    });
  setClientNutritionPlanAssigns = (
    client_id: string,
    nutrition_ids: readonly string[],
    assigned_days: readonly string[],
  ) =>
    this.hapiSet<Done>(Client.SET_CLIENT_NUTRITION_PLAN_ASSIGNS_REQUEST, { client_id, nutrition_ids, assigned_days });
  sendNutritionEmailToClient = (client_id: string, nutrition_id: string, body: string) =>
    this.hapiSet<Done>(Client.SET_CLIENT_NUTRITION_PLAN_EMAIL_REQUEST, { client_id, nutrition_id, body });
  unassignNutrition = (client_id: string, nutrition_id: string) =>
    this.hapiSet<Done>(Client.SET_CLIENT_NUTRITION_PLAN_UNASSIGN_REQUEST, { client_id, nutrition_id });
  /** `type` makes the plan active again; without it the plan goes into the history. */
  activeOrHistoryNutrition = (client_id: string, nutrition_id: string, type: boolean) =>
    this.hapiSet<Done>(Client.SET_CLIENT_NUTRITION_PLAN_MOVE_HISTORY_REQUEST, { client_id, nutrition_id, type });

  private manageRecurring(id: string, mode: string, details: object = {}) {
    return this.hapiSet<Done>(Client.MANAGE_RECURRING_PAYMENT_REQUEST, { id, mode, ...details });
  }

  private managePeriod(id: string, mode: string, details: object = {}) {
    return this.hapiSet<Done>(Client.RECURRING_PAYMENT_LIST_REQUEST, { id, mode, ...details });
  }

  /** An answer whose member, which has the name of the action, becomes a record of the app. */
  private async read<T, U>(action: string, params: object, build: (member: T) => U): Promise<ApiReply<U> | undefined> {
    const reply = await this.hapiGet(action, params);
    return reply && { ...reply, data: reply.result && build(this.stripData<T>(reply, action)) };
  }
}

import { Service } from '@angular/core';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { LoadedProgramDay, SavedProgramDay } from './program-days';

/** Comes as a list or keyed by id: read it with `Object.values`. */
type Keyed<T> = Readonly<Record<string, T>>;

interface ProgramTexts {
  readonly program_name: string;
  readonly program_description: string;
}

export interface ProgramDetails {
  readonly program_data?: {
    readonly program_id?: string;
    readonly assign_id?: string;
    readonly program_details?: Partial<ProgramTexts>;
    readonly week_days?: readonly LoadedProgramDay[];
  };
  /** The names of the clients. */
  readonly clients_assigned?: Keyed<string>;
}

export interface ProgramClient {
  readonly assign_id: string;
  readonly name: string;
  readonly client_name: string;
  /** HTML. */
  readonly client_avatar?: string;
}

interface ProgramPayload {
  readonly program_details: ProgramTexts;
  readonly week_days: readonly (readonly SavedProgramDay[])[];
  readonly program_id: string | null;
  readonly assign_id: string | null;
}

interface ProgramAssignment {
  readonly program_start_date: string | null;
  readonly program_id: string;
  readonly program_assigned_clients: readonly string[];
  /** 1 to 7. */
  readonly program_start_day: number | string;
}

@Service()
export class ProgramService extends ApiService {
  getList = (members: { readonly name_filter: string }) =>
    this.hapiGet<Keyed<object>>(WorkoutProgram.PROGRAMS, members);
  getAssignedClients = (program_id: string) =>
    this.hapiGet<Keyed<ProgramClient>>(WorkoutProgram.PROGRAMS_ASSIGNED_CLIENTS, { get_params: { program_id } });
  getDetails = (get_params: { readonly program_id: string }) =>
    this.hapiGet<ProgramDetails>(WorkoutProgram.PROGRAM_DETAILS, { get_params });
  getClientWorkoutPrograms = (members: { readonly get_params: { readonly client_id: string } }) =>
    this.hapiGet<readonly object[]>(WorkoutProgram.PROGRAMS_ALL_ASSIGNS, members);
  setAssignClient = (assignment: ProgramAssignment) =>
    this.hapiSet<ApiActionResult>(WorkoutProgram.PROGRAM_ASSIGN_CLIENTS, assignment);
  setWorkoutProgram = (program: ProgramPayload) => this.hapiSet<ApiActionResult>(WorkoutProgram.PROGRAM, program);
  setProgramArchive = (assign_id: string) =>
    this.hapiSet<ApiActionResult>(WorkoutProgram.PROGRAM_ARCHIVE, { assign_id });
  deleteProgram = ({ program_id }: WorkoutProgram) => this.hapiDelete(WorkoutProgram.PROGRAM, program_id);
  deleteProgramAssign = (assign_id: string) => this.hapiDelete(WorkoutProgram.PROGRAM_ASSIGN, assign_id);

  // No screen uses what follows.

  getProgramsAssignDetails = (get_params: { readonly assign_id: string }) =>
    this.hapiGet<ProgramDetails>(WorkoutProgram.PROGRAMS_ASSIGN_DETAILS, { get_params });
}

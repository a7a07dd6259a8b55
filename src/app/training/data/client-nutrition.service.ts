/*
 * Wraps the server's calls for a client's nutrition plans and keeps no state of its own. Reads go
 * through `hapiGet` and changes through `hapiSet`, both inherited from `ApiService`. Each method
 * pairs a request constant of `Client` with its parameters, whose keys are the field names that go
 * to the server, so renaming an argument in the shorthand objects changes the request.
 */
import { Service } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { Raw } from '#core/models/record';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

/** The nutrition plans assigned to a client. */
@Service()
export class ClientNutritionService extends ApiService {
  /** The limit is high enough for all of a client's plans. */
  getClientNutritions = (client_id: string) =>
    this.hapiGet<readonly Raw[]>(Client.GET_CLIENT_NUTRITION_PLANS_REQUEST, { client_id, offset: 0, limit: 100_000 });

  // No screen uses what follows.

  getClientNutritionEmailTemplate = (client_id: string) =>
    this.hapiGet<{ readonly email_body?: string }>(Client.GET_CLIENT_NUTRITION_PLANS_EMAIL_TEMPLATE_REQUEST, {
      client_id,
    });
  /**
   * The type `unknown` means that the compiler checks nothing about the plan's shape; that is up
   * to the caller.
   */
  setClientNutrition = (client_id: string, nutrition: unknown) =>
    this.hapiSet<ApiActionResult>(Client.SET_CLIENT_NUTRITION_REQUEST, { client_id, nutrition });
  setNutritionAssignsDays = (client_id: string, nutrition_id: string, assigned_days: readonly string[]) =>
    this.hapiSet<ApiActionResult>(Client.SET_CLIENT_NUTRITION_PLAN_ASSIGNED_DAYS_REQUEST, {
      client_id,
      nutrition_id,
      assigned_days,
    });
  /**
   * One list of days goes with all the ids, so plans that need different days need separate calls.
   */
  setClientNutritionPlanAssigns = (
    client_id: string,
    nutrition_ids: readonly string[],
    assigned_days: readonly string[],
  ) =>
    this.hapiSet<ApiActionResult>(Client.SET_CLIENT_NUTRITION_PLAN_ASSIGNS_REQUEST, {
      client_id,
      nutrition_ids,
      assigned_days,
    });
  sendNutritionEmailToClient = (client_id: string, nutrition_id: string, body: string) =>
    this.hapiSet<ApiActionResult>(Client.SET_CLIENT_NUTRITION_PLAN_EMAIL_REQUEST, { client_id, nutrition_id, body });
  unassignNutrition = (client_id: string, nutrition_id: string) =>
    this.hapiSet<ApiActionResult>(Client.SET_CLIENT_NUTRITION_PLAN_UNASSIGN_REQUEST, { client_id, nutrition_id });
  /** `type` makes the plan active again; without it the plan goes into the history. */
  activeOrHistoryNutrition = (client_id: string, nutrition_id: string, type: boolean) =>
    this.hapiSet<ApiActionResult>(Client.SET_CLIENT_NUTRITION_PLAN_MOVE_HISTORY_REQUEST, {
      client_id,
      nutrition_id,
      type,
    });
}

import { Client } from '../../models/clients/client';
import { ClientAssessment } from '../../models/training/client-assessment';
import { ListState } from '../list-state';

export class ClientAssessmentsState extends ListState<ClientAssessment> {
  clientSelected = new Client();
  override timeRefresh = 0;
}

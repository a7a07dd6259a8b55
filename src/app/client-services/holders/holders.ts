import { inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { ServiceCateService, ServiceType } from '#core/data/service-cate.service';
import { Client } from '#core/models/clients/client';
import { listState, LoadPage, rowsOf } from '#core/state/list-state';

/** The list of those who hold a template. It loads on every visit. */
export function injectHolders<Row>(
  type: ServiceType,
  templateId: string,
  format: (records: readonly object[]) => readonly Row[] | Promise<readonly Row[]>,
) {
  const serviceCateService = inject(ServiceCateService);
  const activeClients = listState<Row>({ pageSize: 0, timeRefresh: 0, follows: ['holdings'] });
  const load: LoadPage<Row> = async () => format(rowsOf(await serviceCateService.getActiveClients(type, templateId)));

  return { activeClients, load };
}

interface Holding {
  readonly client_id: string;
  readonly client_name?: string;
}

/** Gives each holding its `client`. One whom the trainer's list lacks is known by the holding's name only. */
export function injectWithClients() {
  const clientService = inject(ClientService);
  return async <Held extends Holding>(holdings: readonly Held[]): Promise<(Held & { readonly client?: Client })[]> => {
    const clients = await clientService.getAll();
    return holdings.map((held) => {
      const known = clientService.getById(clients, held.client_id);
      const client = known ?? new Client({ id: held.client_id, first: held.client_name, last: '' });
      return Object.assign(held, { client: clientService.setClientPaymentInfo(client) });
    });
  };
}

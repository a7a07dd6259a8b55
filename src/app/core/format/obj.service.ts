import { Service } from '@angular/core';
import { descOrder, getChanges, groupByDate, isObject } from './objects';

/** The object helpers as `obj`. They have no state: prefer importing the function itself. */
@Service()
export class ObjService {
  readonly groupByDate = groupByDate;
  readonly descOrder = descOrder;
  readonly getChanges = getChanges;
  readonly isObject = isObject;
}

/*
 * Lists and saves the pay rates of a trainer, which form a separate timeline for each rate type.
 * Both functions take the rates from `newestFirst`, where the later neighbour of a rate stands
 * just before it and the earlier one just after. Saving checks a rate against these two neighbours
 * and may shorten or extend the earlier one, so that the periods do not overlap.
 */
import { addDays } from 'date-fns';
import { Trainer } from '#core/models/account/trainer';
import { ByTrainer, Refusal } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { Db } from '../../records/db';
import type { RateType } from '../../records/people';
import { dayFrom, fromText, toDay } from '../dates';
import { entryOf } from '../named';
import { money, oneOf, text } from '../texts';
import { employeeOf } from './staff';

const FREQUENCIES = ['weekly', 'fortnightly', 'monthly'] as const;

/**
 * Moves a day by whole days, backwards when `days` is negative.
 */
const shift = (day: string, days: number) => toDay(addDays(fromText(day), days));

const newestFirst = (db: Db, trainer_id: string, type: string) =>
  db.trainer_rates
    .where((rate) => rate.trainer_id === trainer_id && rate.rate_type === type)
    .sort((a, b) => b.start_date.localeCompare(a.start_date));

/** Each rate may move between the starts of its neighbours. */
export function rateHistory(db: Db, clock: Clock, trainer_id: string, type: string) {
  // `business_id` is left out of the rows returned.
  return newestFirst(db, trainer_id, type).map(({ business_id, ...rate }, index, rates) => {
    const [later, earlier] = [rates[index - 1], rates[index + 1]];
    return {
      ...rate,
      min_start_date: earlier ? shift(earlier.start_date, 1) : '2010-01-01',
      max_start_date: later ? shift(later.start_date, -1) : clock.day(),
    };
  });
}

/** The former rate ends at the latest on the day before this one starts. */
export function saveRate({ db, clock, body }: ByTrainer): void {
  // A known rate keeps its trainer and type; what the body says about them is ignored.
  const known = body.id ? entryOf(db.trainer_rates, body.id) : undefined;
  const trainer_id = known?.trainer_id ?? employeeOf(db, body.trainer_id).id;
  const rate_type = known?.rate_type ?? (text(body.rate_type) as RateType);
  if (!Object.hasOwn(Trainer.RATE_TYPE, rate_type)) throw new Refusal('There is no such kind of rate');

  const rates = newestFirst(db, trainer_id, rate_type);
  // A new rate has index -1, so `later` is rates[-2], which is undefined, and `earlier` is
  // rates[0], the newest. It can therefore only be added after all the others.
  const index = known ? rates.indexOf(known) : -1;
  const [later, earlier] = [rates[index - 1], rates[index + 1]];
  const [rate, start_date, end_date] = [
    money(body.rate),
    dayFrom(body.start_date),
    body.end_date ? dayFrom(body.end_date) : '',
  ];
  if (!Number(rate)) throw new Refusal('The rate must be greater than 0');
  if (!start_date || start_date > clock.day()) throw new Refusal('The start day is invalid');
  if (end_date && end_date < start_date) throw new Refusal('The end day must not be before the start day');
  // A rate that has a later one must have an end, and that end must lie before the later start.
  if ((earlier && start_date <= earlier.start_date) || (later && (!end_date || end_date >= later.start_date))) {
    throw new Refusal('This rate overlaps another one');
  }

  // Must be worked out before `known` takes its new dates. If the earlier rate ends on 31 March
  // and this one moves from 1 to 10 April, the earlier end follows to 9 April.
  const wasAdjacent = known && earlier?.end_date === shift(known.start_date, -1);
  // An earlier rate that ended with a gap before this one keeps its end, unless the new start
  // reaches into it.
  if (earlier && (wasAdjacent || !earlier.end_date || earlier.end_date >= start_date))
    earlier.end_date = shift(start_date, -1);
  const details = {
    rate,
    start_date,
    end_date,
    mode: body.mode === 'percentage' ? ('percentage' as const) : ('number' as const),
    salary_frequency: rate_type === 'salary' ? oneOf(FREQUENCIES, body.salary_frequency) : null,
  };
  // `known` is the stored row itself, so assigning to it saves it.
  if (known) Object.assign(known, details);
  else db.trainer_rates.add({ trainer_id, rate_type, ...details });
}

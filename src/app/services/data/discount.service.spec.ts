/*
 * Checks how the reply to an assignment is judged when the server answers with JSON text, plain
 * text or a record. A refusal has to be noticed in both forms, and text that isn't JSON has to
 * pass as done.
 */
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { judge } from '#core/models/api-reply';
import { serve } from '../../../testing/service';
import { DiscountService } from './discount.service';

test.each([
  ['{"success":"Added"}', { is: 'done', data: { text: 'Added' } }],
  ['{"error":"Taken"}', { is: 'refused', error: 'Taken' }],
  ['ok', { is: 'done' }],
  [{ error: 'Taken' }, { is: 'refused', error: 'Taken' }],
])('an assignment answered with %o', async (answer, verdict) => {
  serve({ assign_discount: answer });
  const reply = await TestBed.inject(DiscountService).assignDiscountForService({
    discount_id: '1',
    service_type: 'package',
  });
  expect(judge(reply)).toMatchObject(verdict);
});

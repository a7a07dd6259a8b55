import { TestBed } from '@angular/core/testing';
import { serve } from '../../../testing/service';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { ClassTmpService, SessionTmpService } from './templates.service';

test.each([
  ['no class templates', ClassTmpService, [], ['No class templates created']],
  ['class templates', ClassTmpService, [{ id: '2', name: 'Yoga' }], ['No class template', 'Yoga']],
  ['no session templates', SessionTmpService, [], ['No session templates created']],
  ['session templates', SessionTmpService, [{ id: '2', name: 'Hour' }], ['No session template', 'Hour']],
])('leads %s with the entry for none', async (_, Service, records, names) => {
  serve({ classtemplates: records, sessiontemplates: records });
  const templates = await TestBed.inject<ClassTmpService | SessionTmpService>(Service).getAllWithDefault();
  expect(templates.map(({ name }) => name)).toEqual(names);
  expect(templates[0]?.id).toBe('');
});

test('sorts the catalogue as the business has done', async () => {
  serve({ services_class_templates: { 1: { id: '1', order: '10' }, 2: { id: '2', order: '9' } } });
  const reply = await TestBed.inject(ClassTmpService).getAllServices();
  expect(reply?.data?.map(({ id }) => id)).toEqual(['2', '1']);
  expect(reply?.data?.[0]).toBeInstanceOf(ClassTemplate);
});

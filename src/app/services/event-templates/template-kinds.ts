/*
 * Gives one description of a template kind, so that the same list code can serve classes and
 * sessions. The outer function injects the services once and returns a lookup that picks the set
 * of values by a boolean. Both sets have the same keys, so callers can read them without asking
 * which kind they hold.
 */
import { inject } from '@angular/core';
import { ClassTmpService, SessionTmpService } from '#calendar/data/templates.service';
import { EventCategoryService } from '#core/data/event-category.service';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { Services } from '#core/models/services/services';
import { StateService } from '#core/state/state.service';

/** What the list and the editor differ in for class and session templates. */
export function injectTemplateKind() {
  // These calls need an injection context, so injectTemplateKind must run in a field initializer
  // or constructor. The function it returns can be called at any later time.
  const classTmpService = inject(ClassTmpService);
  const sessionTmpService = inject(SessionTmpService);
  const eventCategoryService = inject(EventCategoryService);
  const state = inject(StateService);

  // Each call builds a new object, but the service and the slice in it are shared, so state
  // survives between calls.
  return (isClass: boolean) =>
    isClass
      ? ({
          type: Services.CLASS_TEMPLATE_TYPE,
          Template: ClassTemplate,
          service: classTmpService,
          slice: state.servicesState.classTemplate,
          // A function, so the categories are not requested until a caller needs them.
          getCategories: () => eventCategoryService.getAllClassCategories(),
          listRoute: '/services-class-template-list',
          mode: 'class template',
          modeSingle: 'Class',
          title: 'Class templates',
          search: 'Search class',
          emptyText: 'No class templates',
          newLabel: 'New class template',
          warning:
            "Any changes to this Class Template will only apply to new class bookings, it won't affect existing booked classes.",
        } as const)
      : ({
          type: Services.SESSION_TEMPLATE_TYPE,
          Template: SessionTemplate,
          service: sessionTmpService,
          slice: state.servicesState.sessionTemplate,
          getCategories: () => eventCategoryService.getAllWithDefault(false),
          listRoute: '/services-session-template-list',
          mode: 'session template',
          modeSingle: 'Session',
          title: 'Session templates',
          search: 'Search session',
          emptyText: 'No session templates',
          newLabel: 'New session template',
          warning:
            "Any changes to this Session Template will only apply to new session bookings, it won't affect existing booked sessions.",
        } as const);
}

import { Component, inject, input, model } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { ModalController } from '@ionic/angular/modal-controller';
import { DialogRef, DialogService } from './dialog.service';

@Component({ template: '' })
class ClientPicker {
  readonly clients = input.required<readonly string[]>();
  readonly search = model('');
  readonly dialog = inject<DialogRef<number>>(DialogRef);
}

@Component({ template: '' })
class Notice {
  readonly text = input('');
}

test('inputs and result of a dialog are typed by its component', () => {
  TestBed.configureTestingModule({ providers: [provideRouter([]), { provide: ModalController, useValue: {} }] });
  const dialogs = TestBed.inject(DialogService);
  const open = () => dialogs.open(ClientPicker, { clients: ['1'], search: 'mia' });
  expectTypeOf(open).returns.resolves.toEqualTypeOf<number | undefined>();
  expectTypeOf(() => dialogs.open(Notice)).returns.resolves.toEqualTypeOf<void | undefined>();
  // @ts-expect-error ids are texts
  void (() => dialogs.open(ClientPicker, { clients: [1] }));
  // @ts-expect-error there is no such input
  void (() => dialogs.open(ClientPicker, { client: '1' }));
});

import { Component } from '@angular/core';
import { Frame } from '#core/ui/layout/frame';

@Component({
  selector: 'app-others-shared',
  imports: [Frame],
  template: `<app-frame title="Shared" home="/tabs/more" />`,
})
export class OthersSharedPage {}

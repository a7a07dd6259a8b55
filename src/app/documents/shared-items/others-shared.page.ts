/*
 * Draws a frame titled "Shared" without any content inside it, and gives `/tabs/more` as its home.
 */
import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { Frame } from '#core/ui/layout/frame';

@Component({
  selector: 'app-others-shared',
  imports: [Frame],
  template: `<app-frame title="Shared" home="/tabs/more" />`,
})
export class OthersSharedPage {}

export const OthersSharedPageModule: Routes = [{ path: '', component: OthersSharedPage }];

import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { Frame } from '#core/ui/layout/frame';

/** Reached by its address only. */
@Component({
  selector: 'app-others-nutritions',
  imports: [Frame],
  template: `<app-frame title="Nutritions" home="/tabs/more" />`,
})
export class OthersNutritionsPage {}

export const OthersNutritionsPageModule: Routes = [{ path: '', component: OthersNutritionsPage }];

/*
 * Shows an empty frame titled Workouts that leads home to /tabs/more, and exports the route that
 * renders it.
 */
import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { Frame } from '#core/ui/layout/frame';

@Component({
  selector: 'app-others-workouts',
  imports: [Frame],
  template: '<app-frame title="Workouts" home="/tabs/more" />',
})
export class OthersWorkoutsPage {}

export const OthersWorkoutsPageModule: Routes = [{ path: '', component: OthersWorkoutsPage }];

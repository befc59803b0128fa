/*
 * Collects the scene functions in one object, whose keys are the scene names that a style can
 * choose from.
 */
import { bridge, city, doorway, house, lighthouse, road, stairs, window } from './buildings'
import { birds, dunes, forest, hills, peak, sea } from './landscapes'
import { balloon, planet, rain, shapes } from './otherScenes'

export const SCENES = {
  balloon,
  birds,
  bridge,
  city,
  doorway,
  dunes,
  forest,
  hills,
  house,
  lighthouse,
  peak,
  planet,
  rain,
  road,
  sea,
  shapes,
  stairs,
  window,
}

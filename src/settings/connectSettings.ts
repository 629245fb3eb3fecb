import { provideFeatureDuties } from '../core/featureDuties';
import { onLanguageSelected } from './onLanguageSelected';
import { requestPreferences } from './requestPreferences';

/** Makes settings known to what they build on. The app calls it once at its start. */
export function connectSettings(): void {
  provideFeatureDuties({ onLanguageSelected, requestPreferences });
}

import type { Translate } from 'component-kit/i18n/translate';
import { placesOfTrips } from './placesOfTrips';

const { btnTripStart, btnTripStop, btnPlaceStart, btnPlaceWorkflow, btnPlaceCompleted } =
  placesOfTrips.buttonType;

/** What a button says in the driver's language; nothing for other types. */
export function getButtonText(translate: Translate, buttonType: string): string | undefined {
  switch (buttonType) {
    case btnTripStart:
      return translate('planningPage.buttonText.startTrip', 'Start Trip');
    case btnTripStop:
      return translate('planningPage.buttonText.stopTrip', 'Stop Trip');
    case btnPlaceStart:
      return translate('planningPage.buttonText.startActivity', 'Start Activity');
    case btnPlaceWorkflow:
      return translate('planningPage.buttonText.workflow', 'Workflow');
    case btnPlaceCompleted:
      return translate('planningPage.buttonText.completed', 'Completed');
    default:
      return undefined;
  }
}

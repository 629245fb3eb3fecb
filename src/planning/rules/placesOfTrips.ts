import type { Translate } from 'component-kit/i18n/TranslateContext';

/** What the buttons and chips of trips and places show. */
export const placesOfTrips = {
  icon: {
    btnStartIcon: 'play-arrow',
    btnStopIcon: 'stop',
    btnWorkflowIcon: 'replay',
    btnCompletedIcon: 'check',
  },
  chipFeature: {
    iconSize: 'small',
    iconLabel: 'Busy',
    iconColour: 'warning',
    iconDoneLabel: 'Done',
    iconDoneColor: 'success',
  },
  buttonType: {
    btnTripStart: 'Start Trip',
    btnTripStop: 'Stop Trip',
    btnPlaceStart: 'Start Activity',
    btnPlaceWorkflow: 'Workflow',
    btnPlaceCompleted: 'Completed',
  },
} as const;

const { icon, buttonType } = placesOfTrips;

export const buttonKinds = {
  tripStart: { type: buttonType.btnTripStart, icon: icon.btnStartIcon },
  tripStop: { type: buttonType.btnTripStop, icon: icon.btnStopIcon },
  placeStart: { type: buttonType.btnPlaceStart, icon: icon.btnStartIcon },
  workflow: { type: buttonType.btnPlaceWorkflow, icon: icon.btnWorkflowIcon },
  completed: { type: buttonType.btnPlaceCompleted, icon: icon.btnCompletedIcon },
} as const;

export type ButtonKind = keyof typeof buttonKinds;

/** The label of a button in the driver's language; nothing for other types. */
export function getButtonText(translate: Translate, type: string): string | undefined {
  switch (type) {
    case buttonType.btnTripStart:
      return translate('planningPage.buttonText.startTrip', 'Start Trip');
    case buttonType.btnTripStop:
      return translate('planningPage.buttonText.stopTrip', 'Stop Trip');
    case buttonType.btnPlaceStart:
      return translate('planningPage.buttonText.startActivity', 'Start Activity');
    case buttonType.btnPlaceWorkflow:
      return translate('planningPage.buttonText.workflow', 'Workflow');
    case buttonType.btnPlaceCompleted:
      return translate('planningPage.buttonText.completed', 'Completed');
    default:
      return undefined;
  }
}

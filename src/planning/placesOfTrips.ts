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

import { i18n } from '@/core/startup/i18n';
import { IActionType, ILegStatus, type ScheduleAction } from './data/scheduleRecords';

export const shortTimeFormat = 'MMM DD, HH:mm';

/** The colour of a status tag. */
export function getLegsStatusType(status: ILegStatus): 'success' | 'warning' | 'info' {
  if (status === ILegStatus.FINISHED) return 'success';
  return status === ILegStatus.PENDING ? 'warning' : 'info';
}

export function getStatusTranslation(status: ILegStatus): string | undefined {
  if (status === ILegStatus.FINISHED) return i18n.t('schedule.trip.leg.status.finished', 'Finished');
  return status === ILegStatus.PENDING
    ? i18n.t('schedule.trip.leg.status.inprogress', 'In progress')
    : undefined;
}

export function getActionName(actionType: string | undefined): string {
  switch (actionType) {
    case IActionType.LOADING:
      return i18n.t('schedule.trip.action.type.load', 'Load');
    case IActionType.UNLOADING:
      return i18n.t('schedule.trip.action.type.unload', 'Unload');
    case IActionType.COUPLING:
    case IActionType.CONNECT:
      return i18n.t('schedule.trip.action.type.connect', 'Connect');
    case IActionType.UNCOUPLING:
    case IActionType.DISCONNECT:
      return i18n.t('schedule.trip.action.type.disconnect', 'Disconnect');
    default:
      return '';
  }
}

export const displayNameOf = ({ activityName, actionType }: ScheduleAction) =>
  activityName || getActionName(actionType);

/** The label of a button that begins or ends a step. */
export const startOrFinish = (isStart: boolean) =>
  isStart
    ? i18n.t('schedule.trip.leg.feedback.dialog.start.actionTitle', 'Start')
    : i18n.t('schedule.trip.leg.feedback.dialog.finish.actionTitle', 'Finish');

/** "A" for 0. There is no letter after Z. */
export const numberToLetter = (position: number): string | null =>
  position >= 0 && position < 26 ? String.fromCharCode(65 + position) : null;

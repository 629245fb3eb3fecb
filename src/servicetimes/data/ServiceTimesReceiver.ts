import { BaseReceiver } from '@/core/bff/BaseReceiver';
import type { HttpResponse } from '@/core/bff/HttpResponse';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import serviceTimesActions, { serviceTimesActionTypes } from '../state/serviceTimesActions';
import { answerAsOf } from './ageOfTimes';
import { getDrivingTimesData, getRestingTimesData, type RemainingTimes } from './serviceTimeCards';
import { serviceTimesMessageTypes } from './serviceTimesSender';

interface Answer {
  data?: { remainingTimes?: RemainingTimes };
}

/** Turns the remaining times into cards. After a failure, the present cards stay. */
export class ServiceTimesReceiver extends BaseReceiver {
  getMessageTypes(): readonly string[] {
    return Object.values(serviceTimesMessageTypes);
  }

  override parseLate(): void {
    hideLoader();
  }

  override parseSuccess(messageType: string, response: HttpResponse, extraData?: unknown): void {
    if (messageType !== serviceTimesMessageTypes.getServiceTimes) {
      const text = 'serviceTimesReceiver | unknown message type - type: ';
      logger.warn(this.logFeature, text, messageType, 'Response body', response, 'Extra info: ', extraData);
      return;
    }
    try {
      const { data } = (response.json ?? {}) as Answer;
      if (data) {
        store.dispatch(serviceTimesActions.updateDrivingTimes(getDrivingTimesData(data.remainingTimes)));
        store.dispatch(serviceTimesActions.updateRestingTimes(getRestingTimesData(data.remainingTimes)));
        store.dispatch(serviceTimesActions.setTimesAsOf(answerAsOf(store.getState())));
      }
      hideLoader();
    } catch (error) {
      const about = [',MessageType: ', messageType, ',Response body', response, ',Extra info: ', extraData];
      logger.warn(
        this.logFeature,
        'serviceTimesReceiver | parseSuccess() failed with error: ',
        error,
        ...about,
      );
    }
  }

  override parseError(messageType: string, response: HttpResponse, extraData?: unknown): void {
    try {
      super.parseError(messageType, response, extraData);
      if (messageType === serviceTimesMessageTypes.getServiceTimes) hideLoader();
    } catch (error) {
      logger.error(this.logFeature, 'serviceTimesReceiver | parse error: ', error);
    }
  }
}

function hideLoader(): void {
  store.dispatch({ type: serviceTimesActionTypes.setLoaderVisible, payload: false });
}

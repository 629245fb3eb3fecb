import { ActivityReceiver } from '@/activities/data/ActivityReceiver';
import { MessagingReceiver, UMReceiver } from '@/chat/traffic/directory';
import type { BaseReceiver } from '@/core/bff/BaseReceiver';
import { BFFClient } from '@/core/bff/BFFClient';
import { ConfigurationReceiver } from '@/core/configuration/data/ConfigurationReceiver';
import { PushAccessReceiver } from '@/core/realtime/channel/PushAccessReceiver';
import { pubnubMessageTypes, withSecurityToken } from '@/core/realtime/channel/pubnubSender';
import { persistor, store } from '@/core/store/store';
import { QuestionPathReceiver } from '@/instructionset/arrival/QuestionPathReceiver';
import { MessageReceiver } from '@/messaging/data/MessageReceiver';
import { PlanningReceiver } from '@/planning/data/PlanningReceiver';
import { ScheduleReceiver } from '@/planning/schedule/data/ScheduleReceiver';
import { ServiceTimesReceiver } from '@/servicetimes/data/ServiceTimesReceiver';
import { EcoReceiver } from '@/servicetimes/eco/data/EcoReceiver';
import { SettingMessageTypes } from '@/settings/data/SettingMessageTypes';
import { SettingReceiver } from '@/settings/data/SettingReceiver';
import { withNewestPreferences } from '@/settings/preferenceRequests';
import { getAccessToken } from '@/signin/auth0Actions';
import { unlessLinkedAgain } from '@/vehiclelink/unlessLinkedAgain';
import { VehicleLinkReceiver } from '@/vehiclelink/VehicleLinkReceiver';
import { vehicleLinkMessageTypes } from '@/vehiclelink/vehicleLinkMessageTypes';
import { queuedMessageTypes } from './queuedMessageTypes';

/**
 * The receivers of the backend's answers, in the order in which they get an answer: activities, eco reporting,
 * schedule, service times, vehicle link, question paths, text messages, push access, configuration, planning,
 * colleagues, settings, chat.
 */
export const makeReceivers = (): BaseReceiver[] => [
  new ActivityReceiver(),
  new EcoReceiver(),
  new ScheduleReceiver(),
  new ServiceTimesReceiver(),
  new VehicleLinkReceiver(),
  new QuestionPathReceiver(),
  new MessageReceiver(),
  new PushAccessReceiver(),
  new ConfigurationReceiver(),
  new PlanningReceiver(),
  new UMReceiver(),
  new SettingReceiver(),
  new MessagingReceiver(),
];

/** The process has one client, and with a second set of receivers every answer would be handled twice. */
let isSetUp = false;

/** Sets up the client for requests to the backend. */
export function setUpBffClient(): void {
  if (isSetUp) return;
  if (!store.getState()._persist.rehydrated) {
    // Waits for the saved state, which tells to which driver the waiting requests belong.
    persistor.subscribe(setUpBffClient);
    return;
  }
  isSetUp = true;
  for (const [messageType, goesOut] of Object.entries(queuedMessageTypes)) {
    BFFClient.addMessageTypeToBeQueued(messageType, goesOut === 'after its step');
  }
  for (const receiver of makeReceivers()) BFFClient.addResponseReceiver(receiver);
  BFFClient.completeBodiesOf(pubnubMessageTypes.subscribeFeature, withSecurityToken);
  BFFClient.completeBodiesOf(SettingMessageTypes.updateLanguage, withNewestPreferences);
  BFFClient.completeBodiesOf(vehicleLinkMessageTypes.unlinkVehicle, unlessLinkedAgain);
  BFFClient.setTokenCallBack(getAccessToken);
  BFFClient.addStore(store);
  BFFClient.initQueueDb();
}

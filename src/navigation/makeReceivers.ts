import { ActivityReceiver } from '../activities/data/ActivityReceiver';
import type { BaseReceiver } from '../core/bff/BaseReceiver';
import { ConfigurationReceiver } from '../core/configuration/data/ConfigurationReceiver';
import { VehicleLinkReceiver } from '../core/vehiclelink/VehicleLinkReceiver';
import { QuestionPathReceiver } from '../instructionset/arrival/QuestionPathReceiver';
import { SettingReceiver } from '../settings/data/SettingReceiver';

/**
 * Who takes the backend's answers, in the order in which they get them: activities, eco reporting, schedule,
 * service times, vehicle link, question paths, text messages, push access, configuration, planning, colleagues,
 * settings, chat. Each feature puts its own in its place.
 */
export const makeReceivers = (): BaseReceiver[] => [
  new ActivityReceiver(),
  new VehicleLinkReceiver(),
  new QuestionPathReceiver(),
  new ConfigurationReceiver(),
  new SettingReceiver(),
];

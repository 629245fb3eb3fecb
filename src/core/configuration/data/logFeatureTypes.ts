import { type LogFeature, LogFeatures } from '@/core/logging/LogFeatures';
import { LogTypes } from '@/core/logging/LogTypes';

/** The features that each code of the backend stands for. */
const featuresByType: Readonly<Record<string, readonly LogFeature[]>> = {
  [LogTypes.ACTIVITIES]: [LogFeatures.ACTIVITIES],
  [LogTypes.LOGIN]: [LogFeatures.CHANGEPASSWORD, LogFeatures.LOGIN],
  [LogTypes.SERVER]: [LogFeatures.LOCATIONS, LogFeatures.COMMUNICATION, LogFeatures.OTHER],
  [LogTypes.PLYX]: [LogFeatures.CONFIG, LogFeatures.GENERAL],
  [LogTypes.CRASH]: [LogFeatures.EXCEPTION],
  [LogTypes.TEXT]: [LogFeatures.MESSAGING],
  [LogTypes.PLAN]: [LogFeatures.PLANNING],
  [LogTypes.QP]: [LogFeatures.QUESTIONPATH],
  [LogTypes.IS]: [LogFeatures.WORKFLOW],
  [LogTypes.UI]: [LogFeatures.UI],
};

/** The features whose log files the backend wants when it names this code; nothing for an unknown code. */
export function getFeatureTypes(code: string): readonly LogFeature[] | undefined {
  return Object.hasOwn(featuresByType, code) ? featuresByType[code] : undefined;
}

/** The code under which the backend files the log of a feature. */
export function getLogType(feature: string): string {
  const found = Object.entries(featuresByType).find(([, features]) =>
    features.some((name) => name === feature),
  );
  return found?.[0] ?? LogTypes.PLYX;
}

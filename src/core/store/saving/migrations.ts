import { isPlainRecord, type PlainRecord } from 'component-kit/utils/isPlainRecord';
import { activitiesStartState } from '@/activities/state/activitiesReducer';
import { gdprDelete, sdkSyncState, snackbarState } from '@/chat/state/conversationsState';
import { defaultVeldorFeaturesConfig } from '@/core/configuration/features/defaultVeldorFeaturesConfig';
import { linkVehicleStartState } from '@/vehiclelink/state/linkVehicleReducer';

/** Saved slices by key, as JSON gave them back. */
export type StoredState = Readonly<Record<string, PlainRecord | undefined>>;

/** Migration n brings a state of version n - 1 to version n. What is missing in a state stays missing. */
export const migrations: readonly ((state: StoredState) => StoredState)[] = [
  (state) => state,
  (state) => change(state, 'planning', () => ({ selectedPlanItem: {} })),
  (state) =>
    change(
      change(state, 'planning', () => ({ selectedPlanItem: {} })),
      'device',
      () => ({ comUnitConnectionState: true }),
    ),
  (state) =>
    change(state, 'conversations', () => ({
      sdkSyncState,
      snackbarState,
      gdprDelete,
      isUserAccountDeleted: false,
    })),
  (state) =>
    change(state, 'linkVehicleReducer', () => ({ inProgressAlert: linkVehicleStartState.inProgressAlert })),
  // Screens rely on every field of the slice, so a missing one starts whole.
  (state) => ({
    ...remove(state, 'schedule', 'activitiesList', 'alreadyCallForActivity'),
    activities: {
      ...(state.activities ?? activitiesStartState),
      activityDefinitions: state.schedule?.activitiesList ?? [],
      alreadyCallDefsForActivity: state.schedule?.alreadyCallForActivity ?? [],
    },
  }),
  (state) =>
    change(state, 'activities', ({ activityGroup }) => ({ activityGroup: listOf(activityGroup, nameGroup) })),
  (state) => remove(state, 'activities', 'activityDefinitions', 'alreadyCallDefsForActivity'),
  (state) =>
    change(remove(state, 'auth', 'veldorFeaturesConfig'), 'config', () => ({
      activeVeldorModules: [],
      veldorFeaturesConfig: defaultVeldorFeaturesConfig,
    })),
];

export const stateVersion = migrations.length - 1;

/** Brings a state that was saved with `version` up to date; without a version it counts as the oldest. */
export function migrate(stored: StoredState, version = -1): StoredState {
  return migrations.slice(version + 1).reduce((state, step) => step(state), stored);
}

function change(
  state: StoredState,
  slice: string,
  newFields: (fields: PlainRecord) => PlainRecord,
): StoredState {
  const fields = state[slice];
  return fields ? { ...state, [slice]: { ...fields, ...newFields(fields) } } : state;
}

function remove(state: StoredState, slice: string, ...names: string[]): StoredState {
  const fields = state[slice];
  return fields ? { ...state, [slice]: omit(fields, names) } : state;
}

function omit(record: PlainRecord, names: readonly string[]): PlainRecord {
  return Object.fromEntries(Object.entries(record).filter(([name]) => !names.includes(name)));
}

function listOf(list: unknown, map: (member: PlainRecord) => PlainRecord): unknown[] {
  return Array.isArray(list) ? list.map((member) => (isPlainRecord(member) ? map(member) : member)) : [];
}

function nameGroup(group: PlainRecord): PlainRecord {
  return { ...group, data: listOf(group.data, nameActivity) };
}

function nameActivity(activity: PlainRecord): PlainRecord {
  const activityName = activity.activityName || activity.activityDefinitionName;
  return { ...omit(activity, ['activityDefinitionId', 'activityDefinitionName']), activityName };
}

import { findEnvironment } from '@/core/environments/environments';
import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import type { ConfigState } from './ConfigState';

/** Saves only the name of the environment: the record holds secrets, and a newer build may have a newer record. */
export const configPersistTransform: SliceTransform<ConfigState> = {
  save: ({ environment, ...config }) => ({
    ...config,
    environment: environment && { name: environment.name },
  }),

  load(stored) {
    const config = stored as unknown as ConfigState;
    const { environment } = config;
    return { ...config, environment: environment ? findEnvironment(environment.name) : undefined };
  },
};

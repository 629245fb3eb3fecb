import { findEnvironment } from '@/core/environments/environments';
import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import type { ConfigState } from './ConfigState';

/** Of the environment only the name is saved: the record holds secrets, and a newer build may know it better. */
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

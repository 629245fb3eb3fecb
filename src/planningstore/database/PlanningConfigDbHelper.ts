import type { PlanningContextProxy } from 'questionpath';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { Configuration } from '../planningLinks';
import { getPlanningAtWorkTableInfo } from './getPlanningAtWorkTableInfo';
import { decompressData } from './planningConfigText';
import { queryPlanning } from './queryPlanning';

const keysOfLists: readonly string[] = [Configuration.URL_BLOCK, Configuration.THIRDPARTY];

export const PlanningConfigDbHelper = {
  async getSpecificConfiguration(
    db: DbHelper | undefined,
    context: Readonly<PlanningContextProxy>,
    key: string,
  ): Promise<string | undefined> {
    try {
      const table = getPlanningAtWorkTableInfo(context.planningLevel);
      if (!table) throw new Error(`No planning items of level ${context.planningLevel}`);
      const { rows } = await queryPlanning(db, `SELECT * FROM ${table} WHERE ${table}Id = ?`, [
        context.planningId,
      ]);
      const text = rows.length > 0 ? (rows.item(0).PlanningConfig as string | null) : undefined;
      const configuration = decompressData(text) as Record<string, unknown> | '' | null;
      const value = configuration ? readValue(configuration, key) : '';
      logger.info(
        LogFeatures.PLANNING,
        'PlanningConfigDbHelper | getSpecificConfiguration(db, ',
        context,
        ', ',
        key,
        ') - Retrieved ',
        typeof value,
      );
      return typeof value === 'string' ? value : JSON.stringify(value);
    } catch (error) {
      logger.error(
        LogFeatures.PLANNING,
        'PlanningConfigDbHelper | getSpecificConfiguration(db, ',
        context,
        ', ',
        key,
        ') failed: ',
        error,
      );
      return undefined;
    }
  },
};

function readValue(configuration: Record<string, unknown>, key: string): unknown {
  const value = configuration[key];
  if (!value || keysOfLists.includes(key)) return value;
  if (typeof value !== 'string') throw new TypeError(`The value of ${key} is no text`);
  return value.replaceAll(' ', '');
}

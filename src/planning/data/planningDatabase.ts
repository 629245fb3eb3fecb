import { DbHelper } from '../../core/database/DbHelper';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import { planningDbUpgrades } from './planningDbUpgrades';

let opening: Promise<DbHelper | undefined> | undefined;

/**
 * The one open connection to the planning, for question paths and the planning screens alike. Gives nothing when the
 * file cannot be opened; the next call tries again.
 */
export function initPlanningDb(): Promise<DbHelper | undefined> {
  opening ??= open();
  return opening;
}

async function open(): Promise<DbHelper | undefined> {
  const planningDatabase = new DbHelper('planning.db', planningDbUpgrades);
  try {
    const answer = await planningDatabase.initDb();
    logger.debug(LogFeatures.PLANNING, 'PlanningDbHelper | init successful: ', answer);
    return planningDatabase;
  } catch (error) {
    logger.error(LogFeatures.PLANNING, 'PlanningDbHelper | init failed: ', error);
    opening = undefined;
    return undefined;
  }
}

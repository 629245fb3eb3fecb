import { fieldsOfLevel } from '@/planningstore/database/planningTables';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import type { SqlParameter, SqlRow } from '@/platform/storage/sql';
import type { SentPlanningItem } from './PlanningMessage';
import { MAX_LONG } from './planningConstants';

type Row = Record<string, SqlParameter>;

/**
 * The row for an item from the office. All rows of a level have the same columns in the same order. `marked` is the
 * stored row if a workflow has changed its status: that status stays until the office sends another one than before.
 */
export function getPlanningRow(item: SentPlanningItem, level: PlanningLevels, marked?: SqlRow): Row {
  const row: Row = {};
  for (const { field, column } of fieldsOfLevel[level]) row[column] = item[field] as SqlParameter;
  row.ServerPlanningId = item.PlanningId;
  row.Status = item.Status;
  const isSame = marked && marked.Status === Number(item.Status);
  row.ExternalStatus = isSame ? marked.ExternalStatus : item.Status;
  if (isSame) row.ExternalStatusTime = marked.ExternalStatusTime;
  switch (level) {
    case PlanningLevels.Place: {
      const sent = item.StatusQp as SqlParameter;
      row.SentStatusQp = sent;
      row.StatusQp = marked && marked.SentStatusQp === (sent ?? null) ? marked.StatusQp : sent;
      row.ParentID = item.ParentId === MAX_LONG ? null : item.ParentId;
      row.PlannedActionId = item.ActivityId as SqlParameter;
      break;
    }
    case PlanningLevels.Product:
      row.ParentID = (item.JobId ?? MAX_LONG) === MAX_LONG ? item.ParentId : item.JobId;
      row.ShownToUser = item.ShownToUser as SqlParameter;
      break;
  }
  return row;
}

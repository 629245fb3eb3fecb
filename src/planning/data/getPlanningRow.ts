import { fieldsOfLevel } from '@/planningstore/database/planningTables';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import type { SqlParameter } from '@/platform/storage/sql';
import type { SentPlanningItem } from './PlanningMessage';
import { MAX_LONG } from './planningConstants';

type Row = Record<string, SqlParameter>;

/** The row of an item that the back office has sent. All rows of a level have the same columns in the same order. */
export function getPlanningRow(item: SentPlanningItem, level: PlanningLevels): Row {
  const row: Row = {};
  for (const { field, column } of fieldsOfLevel[level]) row[column] = item[field] as SqlParameter;
  row.ServerPlanningId = item.PlanningId;
  switch (level) {
    case PlanningLevels.Trip:
      row.ExternalStatus = item.Status;
      break;
    case PlanningLevels.Place:
      row.ExternalStatus = item.Status;
      row.ParentID = item.ParentId === MAX_LONG ? null : item.ParentId;
      row.PlannedActionId = item.ActivityId as SqlParameter;
      break;
    case PlanningLevels.Product:
      row.ParentID = (item.JobId ?? MAX_LONG) === MAX_LONG ? item.ParentId : item.JobId;
      row.ShownToUser = item.ShownToUser as SqlParameter;
      break;
  }
  return row;
}

import { PlanningColumnIdType } from 'questionpath';
import type { PlanningItem } from '@/planningstore/planningItems';
import { PlaceItem, ProductItem, TripItem } from '@/planningstore/planningItems';

type Field = number | string | null | undefined;

/**
 * What a planning item holds in a column of the instruction set: the empty text when it holds nothing there, and
 * undefined when items of its level have no such column.
 */
export function getColumnValue(
  item: PlanningItem,
  column: PlanningColumnIdType,
): number | string | undefined {
  const field = getField(item, column);
  return field && (field[0] ?? '');
}

function getField(item: PlanningItem, column: PlanningColumnIdType): [Field] | undefined {
  const trip = item instanceof TripItem ? item : undefined;
  const place = item instanceof PlaceItem ? item : undefined;
  const product = item instanceof ProductItem ? item : undefined;
  const planned = trip ?? place;
  switch (column) {
    case PlanningColumnIdType.PlanningId:
      return [item.serverPlanningId];
    case PlanningColumnIdType.PlanningIdObc:
      return [item.mobilePlanningId];
    case PlanningColumnIdType.Status:
      return [item.externalStatus];
    case PlanningColumnIdType.TimestampStatusChanged:
      return [item.externalStatusTime];
    case PlanningColumnIdType.Display:
      return [item.displayText];
    case PlanningColumnIdType.Order:
      return [item.orderId];
    case PlanningColumnIdType.Flags:
      return [item.tI_Flags];
    case PlanningColumnIdType.Comment:
      return [item.comment];
    case PlanningColumnIdType.FromExecutionTime:
      return planned && [planned.startExecutionDate];
    case PlanningColumnIdType.ToExecutionTime:
      return planned && [planned.endExecutionDate];
    case PlanningColumnIdType.StartActionId:
      return planned && [place ? place.plannedActionId : trip?.startActionId];
    case PlanningColumnIdType.EndActionId:
      return trip && [trip.endActionId];
    case PlanningColumnIdType.MaximumDuration:
      return place && [place.maxDuration];
    case PlanningColumnIdType.PosX:
      return place && [place.longitude];
    case PlanningColumnIdType.PosY:
      return place && [place.latitude];
    case PlanningColumnIdType.StatusQp:
      return place && [place.statusQp];
    case PlanningColumnIdType.Type:
      return product && [product.type];
    default:
      return undefined;
  }
}

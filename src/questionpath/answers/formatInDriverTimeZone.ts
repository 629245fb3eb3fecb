import { dateHelper } from 'component-kit/utils/dateHelper';
import { boundStore } from '@/core/store/boundStore';

/** No date gives the empty text. */
export function formatInDriverTimeZone(date: Date | undefined, format: string): string {
  return dateHelper.formatDateTime(date, format, boundStore()?.getState().config.user.timezone);
}

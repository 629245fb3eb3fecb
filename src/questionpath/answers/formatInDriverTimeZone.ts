import { dateHelper } from 'component-kit/utils/dateHelper';
import { store } from '@/core/store/store';

/** Without a date the text is empty. */
export function formatInDriverTimeZone(date: Date | undefined, format: string): string {
  return dateHelper.formatDateTime(date, format, store.getState().config.user.timezone);
}

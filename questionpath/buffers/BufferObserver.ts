/*
 * Contract for an object that takes buffer notifications, one per call.
 */
import type { BufferNotification } from './BufferNotification';

export interface BufferObserver {
  receiveNotificationAsync(notification: BufferNotification): Promise<void>;
}

import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { driverIdOf } from '@/core/bff/driverIdOf';
import { httpActions } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { boundStore } from '@/core/store/boundStore';
import { getSecondsSince2000 } from '@/core/utils/dateTimeUtils';

const allDispatchers = '0';

/** The backend tells messages apart by the second of their sending, and a workflow writes two within one. */
let vehicleMessageId = 0;

/** What a workflow writes to all dispatchers. A failure is logged; without network the message waits in the queue. */
export async function sendTextMessage(text: string): Promise<void> {
  try {
    const { vehicle, user } = boundStore()?.getState().auth ?? {};
    if (!vehicle?.id) throw new Error('No vehicle is linked');
    const driverId = driverIdOf(user);
    const now = new Date();
    vehicleMessageId = Math.max(Math.floor(getSecondsSince2000(now)), vehicleMessageId + 1);
    const body = JSON.stringify({
      vehicleId: String(vehicle.id),
      driverId,
      contactId: allDispatchers,
      remoteAssetId: 'string',
      textMessageUnixTime: Math.floor(now.getTime() / 1000),
      message: { title: driverId, txt: text, priority: 'true' },
      vehicleMessageId,
      attachments: null,
    });
    const { post } = httpActions;
    await BFFClient.sendMessage(
      new BffMessage(driverBFFRoutes.sendMessage, body, 'SEND MESSAGE', {}, post, messagePriorities.high),
    );
  } catch (error) {
    logger.error(LogFeatures.QUESTIONPATH, 'SendTextMessageEntry | SENDMESSAGE', error);
  }
}

import { ConfigurationReceiver, type VehicleMessage } from '@/core/configuration/data/ConfigurationReceiver';
import { decompressUsingInflate } from '@/core/configuration/data/compressionUtils';
import { pubnubMessageEventTypes as types } from '@/core/realtime/channel/usePubNubHook';
import type { ChannelMessage } from '@/core/realtime/data/ChannelMessage';
import { store } from '@/core/store/store';
import { MessageReceiver } from '@/messaging/data/MessageReceiver';
import { messagingActions } from '@/messaging/state/messagingActions';
import type { Contact } from '@/messaging/state/messagingReducer';
import type { PlanningMessage } from '@/planning/data/PlanningMessage';
import { parsePlanningMessage } from '@/planning/parsePlanningMessage';
import { beginLogout } from '@/signin/auth0Actions';
import type { ForcedLogoutData } from '@/signin/signInTypes';

/** Hands a message that the office has sent to the vehicle to its feature. Throws when the message cannot be read. */
export function routeChannelMessage(envelope: ChannelMessage): void {
  const { Type, Message } = envelope;
  switch (Type) {
    case types.addressBook: {
      const { Contacts } = Message as { Contacts?: (Partial<Contact> | null)[] };
      if (!Array.isArray(Contacts)) throw new Error('The address book has no contacts');
      store.dispatch(messagingActions.updateAddressBook(Contacts.filter(isContact)));
      break;
    }
    case types.textMessages:
      new MessageReceiver().handleReceivedMessages(Message);
      break;
    case types.syncMessages:
      new MessageReceiver().syncTextMessages(Message);
      break;
    case types.messageStatus:
      new MessageReceiver().syncTextMessageStatus(Message);
      break;
    case types.forcedLogout: {
      const order = Message as ForcedLogoutData;
      if (order.SessionId && order.SessionId === store.getState().auth.sessionId)
        void store.dispatch(beginLogout(order));
      break;
    }
    case types.multipartPlanning: {
      const { CompressedData } = Message as { CompressedData: string };
      parsePlanningMessage(decompressUsingInflate<PlanningMessage[]>(CompressedData), store.dispatch);
      break;
    }
    case types.settings:
    case types.logFileRequest:
      new ConfigurationReceiver().parsePubNubMessage(envelope as VehicleMessage);
      break;
  }
}

/**
 * Checks an entry of the address book. That is saved, so an entry that cannot be shown would break the messaging page
 * at every start.
 */
const isContact = (entry: Partial<Contact> | null): entry is Contact =>
  typeof entry?.Name === 'string' && ['number', 'string'].includes(typeof entry.Id);

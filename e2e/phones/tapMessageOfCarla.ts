import { chatPush, deliveryAnswer } from '../../services/realtime/pushes';
import type { RunningServices } from '../../services/startServices';
import { ben, carla } from '../support/signInToChat';
import type { Phone } from './device/Phone';

/** Sends a message while the app is closed, and opens it with a tap on the notification. */
export async function tapMessageOfCarla(
  phone: Phone,
  { switches }: RunningServices,
  close = () => phone.kill(),
): Promise<void> {
  const text = 'Is dock 4 free?';
  switches.answerWith({
    path: '/chat/users/delivered',
    status: 200,
    body: deliveryAnswer('m-1', carla.name, text),
  });
  close();
  await phone.receivePush(chatPush('m-1', carla.id, ben.id));
  close();
  await phone.answerNotification(`${carla.name}: ${text}`);
}

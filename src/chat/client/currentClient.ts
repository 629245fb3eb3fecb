import type { ChatClient } from './ChatClient';
import { SocketChatClient } from './SocketChatClient';

let client: ChatClient = new SocketChatClient();

export const chatClient = (): ChatClient => client;

/** Puts the client of another chat service in. To be called before the chat starts. */
export function setChatClient(other: ChatClient): void {
  client = other;
}

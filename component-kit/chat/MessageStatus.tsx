import { notBuilt } from '../utils/notBuilt';

export const MessageStatus = notBuilt('MessageStatus');

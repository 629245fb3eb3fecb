import { notBuilt } from '../utils/notBuilt';

export const ReplyTextBubble = notBuilt('ReplyTextBubble');

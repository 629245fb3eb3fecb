import { notBuilt } from '../utils/notBuilt';

export const TextBubble = notBuilt('TextBubble');

import { notBuilt } from '../utils/notBuilt';

export const TextBubbleV2 = notBuilt('TextBubbleV2');

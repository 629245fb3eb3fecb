import { notBuilt } from '../utils/notBuilt';

export const Slider = notBuilt('Slider');

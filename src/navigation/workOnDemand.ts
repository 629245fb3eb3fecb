import { CodeOnDemand } from './CodeOnDemand';

export const workOnDemand = new CodeOnDemand(() => import('./work'));

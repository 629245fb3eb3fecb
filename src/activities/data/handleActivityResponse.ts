import { notBuilt } from '../../core/notBuilt';

/** Merges an answer of the history into what is shown. `context` is what the request was sent with. */
export const handleActivityResponse: (body: unknown, context: unknown) => void = () =>
  notBuilt('handleActivityResponse');

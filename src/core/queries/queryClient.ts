import { QueryClient } from '@tanstack/react-query';

/** How long a result that no screen uses any more is kept: a day. */
export const cacheTime = 86_400_000;

/**
 * How long an answer is trusted that the driver needs to go on working. With network it is fetched anew in any case,
 * and without network he may come back from his holidays. No timer can be much longer.
 */
export const trustedTime = 21 * cacheTime;

/** Results of the backend that screens share. */
export const queryClient = new QueryClient({ defaultOptions: { queries: { gcTime: cacheTime } } });

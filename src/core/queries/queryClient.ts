import { QueryClient } from '@tanstack/react-query';

/** How long a result that no screen uses any more is kept: a day. */
export const cacheTime = 86_400_000;

/**
 * How long the driver can work with a stored answer. With network the answer is fetched anew in any case; without
 * network he may come back from his holidays. No timer can be much longer.
 */
export const trustedTime = 21 * cacheTime;

/** Results of the backend that screens share. */
export const queryClient = new QueryClient({ defaultOptions: { queries: { gcTime: cacheTime } } });

import { QueryClient } from '@tanstack/react-query';

/** How long a result that no screen uses any more is kept: a day. */
export const cacheTime = 86_400_000;

/** Results of the backend that screens share. */
export const queryClient = new QueryClient({ defaultOptions: { queries: { gcTime: cacheTime } } });

/*
 * Answers `ok` without the token check that `withToken` adds elsewhere.
 */
import type { Router } from '../Router';

export function addStatusRoutes(router: Router): void {
  router.on('GET', '/status', () => ({ body: { status: 'ok' } }));
}

import { expect, it, vi } from 'vitest';
import { privacyPolicyConstants } from '@/core/constants/privacyPolicyConstants';
import { setAppState } from '@/platform/lifecycle/appState.node';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { hasConsent } from './hasConsent';

it.each([
  ['a position starts the app on a phone that is still locked after its restart', 'background', true],
  ['nothing can be read at all', 'active', false],
] as const)('when %s', async (_, state, isKnown) => {
  await keyValueStore.setItem(privacyPolicyConstants.privacyPolicyKey, privacyPolicyConstants.true);
  const locked = vi.spyOn(keyValueStore, 'getItem').mockRejectedValue(new Error('Not readable'));
  setAppState(state);
  const answer = hasConsent();
  await vi.waitFor(() => expect(locked).toHaveBeenCalled());
  if (isKnown) locked.mockRestore();
  setAppState('active');
  expect(await answer).toBe(isKnown);
});

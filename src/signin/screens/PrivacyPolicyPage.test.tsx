import { cleanup } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { press } from '@/core/screens/testing/press';
import { phone, renderPage } from '@/core/screens/testing/renderPage';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { PrivacyPolicyPage } from './PrivacyPolicyPage';

afterEach(cleanup);

it('lets the driver on only with a consent that is saved', async () => {
  const { store } = renderPage(<PrivacyPolicyPage />, phone);
  await press('continue');
  await press('privacyConfirmation');
  await press('privacyConfirmation');
  await press('continue');
  expect(await keyValueStore.getItem('privacy_policy')).toBeUndefined();

  await press('privacyConfirmation');
  vi.spyOn(keyValueStore, 'setItem').mockRejectedValueOnce(new Error('full'));
  await press('continue');
  expect(store.getState().auth.isPrivacyPolicy).toBeFalsy();
  await press('continue');
  expect(store.getState().auth.isPrivacyPolicy).toBe(true);
  expect(await keyValueStore.getItem('privacy_policy')).toBe('true');
});

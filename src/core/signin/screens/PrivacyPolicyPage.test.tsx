import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { keyValueStore } from '../../../platform/keyValueStore';
import { phone, renderPage } from '../../screens/testing/renderPage';
import { PrivacyPolicyPage } from './PrivacyPolicyPage';

afterEach(cleanup);

const press = (id: string) => act(async () => void fireEvent.click(screen.getByTestId(id)));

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

import { expect, it } from 'vitest';
import { sliceTransforms } from '@/core/store/saving/sliceTransforms';
import type { AuthState } from '../signInTypes';
import { authStartState } from './authReducer';

/** Returns the slice as the next start of the app would load it. */
function restart(changes: Partial<AuthState>): AuthState | undefined {
  const saved = sliceTransforms.auth?.save({ ...authStartState, ...changes });
  return sliceTransforms.auth?.load(JSON.parse(JSON.stringify(saved)));
}

it('the progress indicator of a new password does not come back after a restart', () => {
  const changing = {
    loggedInState: 'log_in_success',
    resetPassword: 'no',
    showPasswordLoader: true,
  } as const;
  expect(restart(changing)).toEqual({ ...authStartState, ...changing, showPasswordLoader: false });
});

it('a name that an earlier version has saved as null is missing after a restart', () => {
  const user = JSON.parse('{"given_name":"Anna","family_name":null,"name":null}');
  expect(restart({ user })?.user).toEqual({ given_name: 'Anna' });
});

it.each([
  ['begin_logout', 'v1', 'log_in_success', 'linked'],
  ['begin_logout', 'v2', 'log_in_success', 'unlinking'],
  // Without a chosen app version the state stays: the page that it opens continues the sign-out.
  ['begin_logout', undefined, 'begin_logout', 'linked'],
  ['force_logout', undefined, 'force_logout', 'linked'],
  ['log_in_success', 'v1', 'log_in_success', 'linked'],
] as const)(
  'after a restart in %s a driver of %s is in %s, and %s',
  (loggedInState, selectedAppVersion, state, vehicleLinkState) => {
    const saved = { loggedInState, selectedAppVersion, vehicleLinkState: 'linked' } as const;
    expect(restart(saved)).toMatchObject({ loggedInState: state, vehicleLinkState });
  },
);

it('the id of a driver that was saved as a number is a text, as in his trips', () => {
  expect(restart({ driverId: 2001 as unknown as string })?.driverId).toBe('2001');
});

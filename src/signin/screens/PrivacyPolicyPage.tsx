import { useDispatch } from 'react-redux';
import type { AppDispatch } from '@/core/store/storeTypes';
import { updatePrivacyPolicy } from '../state/authActions';
import { PrivacyPolicyForm } from './PrivacyPolicyForm';

/** Asks for the driver's consent, without which he cannot go on. */
export function PrivacyPolicyPage() {
  const dispatch = useDispatch<AppDispatch>();
  return <PrivacyPolicyForm onAccepted={() => dispatch(updatePrivacyPolicy(true))} />;
}

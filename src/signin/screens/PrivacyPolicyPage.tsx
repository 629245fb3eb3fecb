import { useDispatch } from 'react-redux';
import type { AppDispatch } from '@/core/store/storeTypes';
import { updatePrivacyPolicy } from '../state/authActions';
import { PrivacyPolicyForm } from './PrivacyPolicyForm';

/** Without the driver's consent there is no way on. */
export function PrivacyPolicyPage() {
  const dispatch = useDispatch<AppDispatch>();
  return <PrivacyPolicyForm onAccepted={() => dispatch(updatePrivacyPolicy(true))} />;
}

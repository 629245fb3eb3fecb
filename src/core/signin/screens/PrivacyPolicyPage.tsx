import { useDispatch } from 'react-redux';
import type { AppDispatch } from '../../store/AppStore';
import { updatePrivacyPolicy } from '../state/sessionActions';
import { PrivacyPolicyForm } from './PrivacyPolicyForm';

/** Without the driver's consent there is no way on. */
export function PrivacyPolicyPage() {
  const dispatch = useDispatch<AppDispatch>();
  return <PrivacyPolicyForm onAccepted={() => dispatch(updatePrivacyPolicy(true))} />;
}

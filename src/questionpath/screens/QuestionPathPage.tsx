import type { PageProps } from '../../navigation/PageProps';
import { placeholder } from '../placeholder';

// Placeholder
export const QuestionPathPage = placeholder<PageProps>('QuestionPathPage');

import { CommentedFormItem } from './CommentedFormItem';
import type { ProblemForm } from './ProblemForm';

export class Problem extends CommentedFormItem<ProblemForm> {}

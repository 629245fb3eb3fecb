import { CommentedFormItem } from './CommentedFormItem';
import type { ExtraInfoForm } from './ExtraInfoForm';

export class ExtraInfo extends CommentedFormItem<ExtraInfoForm> {}

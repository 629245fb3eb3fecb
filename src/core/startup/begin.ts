import { startTranslations } from './startTranslations';

void startTranslations();

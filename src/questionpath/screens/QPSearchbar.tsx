import { AppBar } from 'component-kit/layout/AppBar';
import { BackButton } from './CustomAppBar';
import { QuestionPathHeaderSearchBar } from './QuestionPathHeaderSearchBar';

/** A search field as a bar of its own. */
export function QPSearchbar({ onBack }: { onBack?: () => void }) {
  return (
    <AppBar
      color="default"
      placement="left"
      leftComponent={<BackButton onPress={onBack} />}
      centerComponent={<QuestionPathHeaderSearchBar />}
    />
  );
}

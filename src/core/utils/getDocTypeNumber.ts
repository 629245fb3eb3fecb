import { trackingConstants } from '@/core/constants/trackingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { TextCache } from '@/core/textcache/TextCache';

interface DocTypeSource {
  getDocTypesAtWork(
    includeInactive: boolean,
  ): Promise<readonly { docTypeUniqueId?: number; textId?: number }[]>;
}

/** The id of the first document type that bears the text in the driver's language. */
export async function getDocTypeNumber(
  text: string,
  instructionSetStore: DocTypeSource,
): Promise<number | undefined> {
  try {
    const docTypes = await instructionSetStore.getDocTypesAtWork(true);
    return docTypes.find(({ textId }) => TextCache.getTextById(textId) === text)?.docTypeUniqueId;
  } catch (error) {
    logger.error(LogFeatures.COMMUNICATION, 'UTILITY | while getting document Type: ', error);
    return trackingConstants.DEFAULT_DOC_ID;
  }
}

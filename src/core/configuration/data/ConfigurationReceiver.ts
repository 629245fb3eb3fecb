/*
 * Turns vehicle settings into one update of the store's configuration, and starts or finishes log
 * file uploads. Settings arrive either as the answer to a request, through parseSuccess, or pushed
 * over the real-time channel, through parsePubNubMessage; both paths reduce them to a
 * VehicleSettings and end in applySettings. There the map methods each turn one option string into
 * a configuration group, and undefined from them means that nothing usable was received, so the
 * stored group is kept. A request for log files starts uploads from here, and their successful
 * answers come back to parseSuccess, which deletes the uploaded files.
 */
import { BaseReceiver } from '@/core/bff/BaseReceiver';
import type { HttpResponse } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { deleteFilesFromList, getLogFilesByType } from '@/core/logging/logFiles';
import { logger } from '@/core/logging/logger';
import { sendLogFilesToServer } from '@/core/logging/sendLogFilesToServer';
import { store } from '@/core/store/store';
import {
  AvailablityOption,
  CloseQpWhenDrivingOption,
  MaxInputLengthOption,
  MileagePopupOptions,
  NumberOfLines,
} from '../options/configurationOptions';
import type { ConfigState } from '../state/ConfigState';
import { configActions } from '../state/configActions';
import { defaultConfig } from '../state/defaultConfig';
import { barcodeValidationHelper } from './barcodeValidationHelper';
import type { LogFileContext } from './ConfigurationSender';
import { configurationMessageTypes } from './configurationMessageTypes';
import { getFeatureTypes } from './logFeatureTypes';
import { mapNavigationApp } from './mapNavigationApp';
import { optionFields } from './optionFields';
import { type Options, readNumber, readOption, readOptions, splitOptions } from './readOptions';

/** The option strings of a vehicle, as far as the backend has sent them. */
interface VehicleSettings {
  /**
   * Undefined means "not received" and leaves the stored group as it is, while an empty text
   * counts as received and goes through the map method.
   */
  usageAtWork?: string;
  /**
   * Feeds two groups: mapGeneral and mapQuestionPath each pick their own positions out of this one
   * text.
   */
  general?: string;
  mileagePopup?: string | number;
  pallet?: string;
  /**
   * Feeds two groups as well, picture and pictureDimensionsAndQuality, so both change together.
   */
  picture?: string;
  process?: string;
  scan?: string;
  signature?: string;
  navigation?: string;
}

/** The answer to a request for the settings. Each record must be there; its text may be missing. */
interface SettingsAnswer {
  /**
   * Only the first element is read. Its keys are the full setting names listed in
   * readSettingsAnswer.
   */
  data: [Record<string, { expected?: string }>];
}

/** A message of a vehicle's real-time channel. */
export interface VehicleMessage {
  Type: string;
  Message?: {
    FunctionalConfig?: Record<string, string>;
    TechnicalConfig?: { Navigation?: string };
    FeaturesConfig?: { MileagePopup?: string | number };
    /**
     * Codes such as F_PLAN. One code can stand for several log features: F_PLYX gives CONFIG and
     * GENERAL, hence two separate uploads.
     */
    FeatureTexts?: string[];
  };
}

/**
 * The configuration holds the option's name, whereas the backend sends its value; mapMileagePopup
 * goes from one to the other.
 */
type MileagePopup = keyof typeof MileagePopupOptions;

/** The backend counts the interval between two questions in steps of ten seconds. */
const secondsInStep = 10;

/** Turns the settings of a vehicle into the app's configuration, and sends the log files that the backend asks for. */
export class ConfigurationReceiver extends BaseReceiver {
  getMessageTypes(): string[] {
    return Object.values(configurationMessageTypes);
  }

  /**
   * The new options are spread over the stored group, so a stored key that readOptions does not
   * return survives the update.
   */
  mapAtWork(text: string | undefined, config: ConfigState) {
    if (text === undefined) return undefined;
    return { ...config.atWork, ...readOptions(text, optionFields.atWork, defaultConfig.atWork) };
  }

  mapGeneral(text: string | undefined, config: ConfigState) {
    if (text === undefined) return undefined;
    const fields = splitOptions(text);
    // These three positions are converted by hand below, after the readOptions spread, so their
    // results win over anything it returns for the same keys.
    const [barcodeTypes, securePlanning, clearStorage] = [fields[9], fields[11], fields[15]];
    // The three fields treat gaps differently. Barcode types that are missing or empty give an
    // empty list, and a missing or empty clearStorage gives 'Available'. For securePlanning only a
    // missing field takes the default; an empty one still goes to readNumber.
    return {
      ...config.general,
      ...readOptions(text, optionFields.general, defaultConfig.general),
      unSupportedBarcodeTypes: barcodeTypes ? barcodeValidationHelper(barcodeTypes) : [],
      securePlanningViaOrder:
        securePlanning === undefined
          ? defaultConfig.general.securePlanningViaOrder
          : readNumber(securePlanning),
      clearStorageEnabled: clearStorage
        ? readOption('clearStorageEnabled', clearStorage, AvailablityOption)
        : 'Available',
    };
  }

  /**
   * Reads its options from the general text, because the backend has no separate text for this
   * group. The popup comes from another setting and is passed in already mapped; it is written as
   * given, so undefined replaces the stored name.
   */
  mapQuestionPath(
    generalText: string | undefined,
    config: ConfigState,
    mileagePopup: MileagePopup | undefined,
  ) {
    if (generalText === undefined) return undefined;
    const fields = splitOptions(generalText);
    const [interval, closeByDriving] = [fields[1], fields[8]];
    // Keeps two cases apart: a missing field takes the default interval, while a field that
    // readNumber cannot turn into a number leaves the interval undefined. A field of 18 becomes 18
    // * 10 = 180 seconds.
    const steps = interval === undefined ? undefined : readNumber(interval);
    return {
      ...config.questionPath,
      mileagePopup,
      whatHappensRepeatIntervalInSec:
        interval === undefined
          ? defaultConfig.questionPath.whatHappensRepeatIntervalInSec
          : steps === undefined
            ? undefined
            : steps * secondsInStep,
      closeQpWhenDriving:
        closeByDriving === undefined
          ? defaultConfig.questionPath.closeQpWhenDriving
          : readOption('closeQpWhenDriving', closeByDriving, CloseQpWhenDrivingOption),
    };
  }

  mapPallet(text: string | undefined) {
    if (text === undefined) return undefined;
    // Only these two defaults go to readOptions, since maxInputLength is read separately from
    // position 4 with its own fallback, 'size_3'.
    const { search, scan } = defaultConfig.planning.pallet;
    const maxLength = splitOptions(text)[4];
    // Takes no stored configuration, unlike mapProcess: this object replaces the whole pallet
    // group and nothing of the old one is merged in.
    return {
      ...readOptions(text, optionFields.pallet, { search, scan }),
      maxInputLength:
        maxLength === undefined ? 'size_3' : readOption('maxInputLength', maxLength, MaxInputLengthOption),
    };
  }

  mapPicture(text: string | undefined) {
    if (text === undefined) return undefined;
    return readOptions(text, optionFields.picture, defaultConfig.planning.picture);
  }

  /**
   * Reads the same text as mapPicture, but through another field table. applySettings must
   * therefore pass settings.picture to both.
   */
  mapPictureQtyDim(text: string | undefined) {
    if (text === undefined) return undefined;
    return readOptions(
      text,
      optionFields.pictureDimensionsAndQuality,
      defaultConfig.planning.pictureDimensionsAndQuality,
    );
  }

  /**
   * Needs the stored configuration because process can hold keys that the text does not describe;
   * the spread keeps those.
   */
  mapProcess(text: string | undefined, config: ConfigState) {
    if (text === undefined) return undefined;
    return {
      ...config.planning.process,
      ...readOptions(text, optionFields.process, defaultConfig.planning.process),
    };
  }

  mapScan(text: string | undefined) {
    if (text === undefined) return undefined;
    // Indexing the enum by number gives the name of the member. A field that yields no number
    // falls back to OnlyTitle here, and a number without a member gives undefined, which the
    // fallback below turns into 'OnlyTitle' too.
    const lines = NumberOfLines[readNumber(splitOptions(text)[6] ?? '') ?? NumberOfLines.OnlyTitle];
    return {
      ...readOptions(text, optionFields.scan, defaultConfig.planning.scan),
      numberOfLines: (lines ?? 'OnlyTitle') as keyof typeof NumberOfLines,
    };
  }

  mapSignature(text: string | undefined) {
    if (text === undefined) return undefined;
    return readOptions(text, optionFields.signature, defaultConfig.planning.signature);
  }

  mapNavigationApp(xml: string | undefined) {
    return mapNavigationApp(xml);
  }

  mapMileagePopup(value: string | number | undefined): MileagePopup | undefined {
    // Looks the value up as a property key, so 2 and '2' find the same entry. That matters because
    // onlyTexts has already turned numbers into strings.
    const name = value === undefined ? undefined : (MileagePopupOptions as Options)[value];
    // The enum object also maps names to their numbers. If a name comes in instead of a value, the
    // lookup gives a number, and this check rejects it.
    return typeof name === 'string' ? (name as MileagePopup) : undefined;
  }

  /** Takes a message of the vehicle's real-time channel. Never throws. */
  parsePubNubMessage({ Type, Message }: VehicleMessage): void {
    if (Type === 'Settings') {
      try {
        // A message without a body gives undefined for each setting instead of an exception.
        const { FunctionalConfig, TechnicalConfig, FeaturesConfig } = Message ?? {};
        const settings: VehicleSettings = {
          usageAtWork: FunctionalConfig?.UsageAtWork,
          general: FunctionalConfig?.General,
          pallet: FunctionalConfig?.Pallet,
          picture: FunctionalConfig?.Picture,
          process: FunctionalConfig?.Process,
          scan: FunctionalConfig?.Scan,
          signature: FunctionalConfig?.Signature,
          navigation: TechnicalConfig?.Navigation,
          mileagePopup: FeaturesConfig?.MileagePopup,
        };
        // The flag lets a pushed mileage popup take effect without a general text, as one message
        // may carry just that setting.
        this.applySettings(settings, true);
      } catch (error) {
        logFailure('ConfigurationReceiver | exception while parsing pubnub response, exception: ', error);
      }
    } else if (Type === 'LogfileRequest') {
      try {
        if (!Message?.FeatureTexts) throw new Error('The request names no features');
        // A code without features is skipped, so the other codes of the same request are still
        // served.
        const features = Message.FeatureTexts.flatMap((code) => getFeatureTypes(code) ?? []);
        // Not awaited: the uploads run side by side and this method returns before they end.
        // uploadLogFiles catches its own errors, which the surrounding try could not do for a
        // promise.
        for (const feature of features) uploadLogFiles(feature);
      } catch (error) {
        logFailure(
          'ConfigurationReceiver | exception while parsing  pubnub logFile Response, exception: ',
          error,
        );
      }
    }
  }

  /**
   * Ignores settings that come late: they are those of a vehicle that the driver has left. A log file whose upload is
   * answered late stays until newer ones replace it.
   */
  override parseLate(): void {}

  override parseSuccess(messageType: string, response: HttpResponse, extraData?: unknown): void {
    try {
      switch (messageType) {
        case configurationMessageTypes.getConfigSettings:
          // readSettingsAnswer throws before anything is dispatched, so an incomplete answer
          // leaves the whole configuration unchanged.
          this.applySettings(readSettingsAnswer(response.json as SettingsAnswer), false);
          break;
        case configurationMessageTypes.sendLogFile:
          // The only place here where a log file is deleted, and it is reached only with a
          // successful answer. The entry is the one that was handed to ConfigurationSender as
          // extraData.
          deleteFilesFromList([(extraData as LogFileContext).fileName]);
          break;
        default:
          logger.warn(
            LogFeatures.COMMUNICATION,
            'ConfigurationReceiver | Unknown message type:',
            messageType,
          );
      }
    } catch (error) {
      logFailure('ConfigurationReceiver | exception while parsing response, exception: ', error);
    }
  }

  /** Writes all settings in one action, so that nobody reads half of them. */
  private applySettings(received: VehicleSettings, mileagePopupAlone: boolean): void {
    const settings = onlyTexts(received);
    // One snapshot serves the map methods and the fallbacks. Nothing is awaited between this read
    // and the dispatch, so no other update can slip in and be overwritten.
    const { config } = store.getState();
    const mileagePopup = this.mapMileagePopup(settings.mileagePopup);
    // With a general text the popup is part of the new group. Without one it is merged into the
    // stored group only if the caller allows that and the value is known; otherwise the same
    // object is kept.
    const questionPath =
      this.mapQuestionPath(settings.general, config, mileagePopup) ??
      (mileagePopupAlone && mileagePopup ? { ...config.questionPath, mileagePopup } : config.questionPath);
    const { planning } = config;
    // A group falls back to its stored value when its map method gives undefined. navigationApp is
    // the exception: the result of mapNavigationApp is written as it is, also for a missing text.
    const partial = {
      atWork: this.mapAtWork(settings.usageAtWork, config) ?? config.atWork,
      general: this.mapGeneral(settings.general, config) ?? config.general,
      questionPath,
      planning: {
        pallet: this.mapPallet(settings.pallet) ?? planning.pallet,
        picture: this.mapPicture(settings.picture) ?? planning.picture,
        pictureDimensionsAndQuality:
          this.mapPictureQtyDim(settings.picture) ?? planning.pictureDimensionsAndQuality,
        process: this.mapProcess(settings.process, config) ?? planning.process,
        scan: this.mapScan(settings.scan) ?? planning.scan,
        signature: this.mapSignature(settings.signature) ?? planning.signature,
        navigationApp: this.mapNavigationApp(settings.navigation),
      },
    };
    store.dispatch(configActions.setPartialConfig(partial));
  }
}

function readSettingsAnswer({ data: [records] }: SettingsAnswer): VehicleSettings {
  function expected(name: string): string | undefined {
    const record = records[name];
    // A missing record makes the answer unusable, but a record without an expected text is
    // accepted and only means that its group stays.
    if (!record) throw new Error(`The setting ${name} is missing`);
    return record.expected;
  }
  return {
    usageAtWork: expected('krPlyxFunctionalConfigurationSetting_UsageAtWork'),
    general: expected('krPlyxFunctionalConfigurationSetting_General'),
    mileagePopup: expected('krSmartFeaturesSetting_MileagePopup'),
    pallet: expected('krPlyxFunctionalConfigurationSetting_Pallet'),
    picture: expected('krPlyxFunctionalConfigurationSetting_Picture'),
    process: expected('krPlyxFunctionalConfigurationSetting_Process'),
    scan: expected('krPlyxFunctionalConfigurationSetting_Scan'),
    signature: expected('krPlyxFunctionalConfigurationSetting_Signature'),
    navigation: expected('krPlyxTechnicalConfigurationSetting_Navigation'),
  };
}

/** Leaves out settings that are no texts, so that their groups stay as they were. The backend writes null for some. */
function onlyTexts(settings: VehicleSettings): VehicleSettings {
  const texts = Object.entries(settings).flatMap(([name, value]: [string, unknown]) => {
    // The value is wrapped twice because flatMap removes one level: what remains is a name and
    // text pair for Object.fromEntries. A popup of 2 becomes ['mileagePopup', '2'].
    if (typeof value === 'string' || typeof value === 'number') return [[name, String(value)]];
    // Null and undefined are dropped silently, whereas a boolean or an object is dropped with a
    // warning.
    if (value !== null && value !== undefined) {
      const message = `ConfigurationReceiver | the setting ${name} is no text: `;
      logger.warn(LogFeatures.COMMUNICATION, message, value);
    }
    return [];
  });
  return Object.fromEntries(texts);
}

/** A file that cannot be listed or sent stays for a later request. */
async function uploadLogFiles(feature: string): Promise<void> {
  try {
    const files = await getLogFilesByType(feature);
    // An empty list sends nothing, so a feature without log files causes no request.
    if (files.length > 0) await sendLogFilesToServer(files, feature);
  } catch {}
}

function logFailure(text: string, error: unknown): void {
  logger.error(LogFeatures.COMMUNICATION, text, String(error));
}

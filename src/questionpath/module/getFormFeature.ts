import { InstructionType } from 'questionpath';
import { FormFeatureType } from '../forms/FormFeatureType';

const formFeatures: { readonly [Type in InstructionType]?: FormFeatureType } = {
  [InstructionType.SetPallet]: FormFeatureType.PalletInfo,
  [InstructionType.SetScan]: FormFeatureType.ProductsScan,
  [InstructionType.SetDocument]: FormFeatureType.DocumentScan,
  [InstructionType.SetProblem]: FormFeatureType.Problem,
};

/** The landing-page form that the driver fills in at an entry of the kind. */
export function getFormFeature(instructionType: InstructionType | undefined): FormFeatureType | undefined {
  return instructionType === undefined ? undefined : formFeatures[instructionType];
}

import { useQuery } from '@tanstack/react-query';
import { isPlainRecord } from 'component-kit/utils/isPlainRecord';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { bffApiService } from '@/core/queries/bffApiService';
import { trustedTime } from '@/core/queries/queryClient';

/** A kind of activity that the office lets drivers start. */
export interface ActivityDefinition {
  activityDefinitionId: string | number;
  activityDefinitionName: string;
  /** The name that the driver sees. */
  activityName: string;
}

export function useActivityDefinitionsV3(enabled = true) {
  return useQuery({
    enabled,
    queryKey: ['activityDefinitionsV3'],
    queryFn: () => bffApiService.get<unknown>(driverBFFRoutes.activityDefinitionsV3),
    select: readDefinitions,
    gcTime: trustedTime,
  });
}

/**
 * The answer is null for a company without its own kinds. Kinds without a name are left out, since nobody could choose
 * them.
 */
function readDefinitions(answer: unknown): ActivityDefinition[] {
  if (answer !== null && !Array.isArray(answer)) throw new Error('The answer is no list of activities');
  return (answer ?? []).filter(
    (member: unknown) => isPlainRecord(member) && typeof member.activityName === 'string',
  );
}

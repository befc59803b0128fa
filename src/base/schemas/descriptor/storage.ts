// Where the operator's files and the profile documents are stored.
import * as z from 'zod/mini'
import { keys, maybeList, maybeText, text } from '../fieldTypes'

/**
 * Both the deployment and the service bucket need the five descriptive fields, while the keys and
 * the endpoint may be absent.
 */
const StorageBucketConfigSchema = z.strictObject({
  ...keys(text, 'created', 'hostname', 'label', 'region', 'hosting'),
  ...keys(maybeText, 'accessKey', 'secretAccessKey', 'endpoint', '_id'),
})

const ProfilesBucketConfigSchema = z.strictObject({
  ...keys(text, 'bucketName', 'region'),
  ...keys(maybeText, 'availabilityZoneId', 'accessKey', 'secretAccessKey', '_id', 'createdAt'),
})

/**
 * `profiles` is either one bucket or an array with unchecked entries, so test for an array before
 * reading `bucketName`. `user` has no array form.
 */
export const StorageSchema = z.strictObject({
  deployment: StorageBucketConfigSchema,
  service: StorageBucketConfigSchema,
  profiles: z.optional(z.union([ProfilesBucketConfigSchema, z.array(z.unknown())])),
  user: z.optional(ProfilesBucketConfigSchema),
  ...keys(maybeList, 'shadowDeployment', 'shadowService', 'shadowProfiles'),
})

// The signed-in user as the sign-in reply describes them. The record is kept as received.
import * as z from 'zod/mini'
import { keys, type Received } from './parse'

const optionalText = z.optional(z.string())
const optionalNumber = z.optional(z.number())
const optionalFlag = z.optional(z.boolean())

export const AuthCustomerSchema = z.strictObject({
  ...keys(optionalText, '_id', 'username', 'first_name', 'last_name', 'email', 'phone'),
  /** `billing_country` has three letters, like the `iso3` of catalogue items. */
  ...keys(optionalText, 'billing_country', 'billing_currency', 'country', 'city', 'state', 'zipcode'),
  ...keys(optionalText, 'payment_provider_id', 'payment_provider_name', 'shopping_cartId', 'shopping_cartName'),
  ...keys(optionalText, 'plan', 'productStatus', 'originalCreatedAt'),
  ...keys(optionalNumber, 'billing_taxrate', 'credit_amount', 'wallet_amount'),
  ...keys(optionalFlag, 'mandatory_email', 'mandatory_phone', 'disabled'),
})

export const AuthWalletSchema = z.strictObject({ balance: optionalNumber, enabled: optionalFlag })

export const AuthUserSchema = z.strictObject({
  username: optionalText,
  customer: z.optional(AuthCustomerSchema),
  wallet: z.optional(AuthWalletSchema),
  /** Where the account signed in. */
  ...keys(optionalText, 'country', 'latitude', 'longitude'),
  extra_products: z.optional(z.array(z.unknown())),
})

const ProductRefSchema = z.looseObject({
  product: z.optional(
    z.looseObject({
      ...keys(optionalText, '_id', 'name'),
      /** Ids of further bundles by the folder name of their content type. */
      items: z.optional(z.looseObject({ bundles: z.optional(z.record(z.string(), z.array(z.string()))) })),
    }),
  ),
})

/** The whole record that the service sends and readers use. */
export const AccountUserSchema = z.looseObject({
  ...AuthUserSchema.shape,
  /** "active", "trial", "gracing", "pending", "expired", "suspended" or "cancelled". */
  status: optionalText,
  /** End of the subscription, in unix seconds. */
  expire: optionalNumber,
  deleted: optionalFlag,
  ...keys(optionalText, 'crm', 'city'),
  customer: z.optional(z.looseObject({ ...AuthCustomerSchema.shape, is_deleted: optionalFlag })),
  base_product: z.optional(ProductRefSchema),
  extra_products: z.optional(z.array(ProductRefSchema)),
  tokens: z.optional(z.array(z.looseObject(keys(optionalText, 'uuid', 'token')))),
})

export type AccountUser = Received<z.output<typeof AccountUserSchema>>

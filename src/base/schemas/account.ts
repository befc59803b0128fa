// The signed-in user, as the response to the sign-in describes them.
import * as z from 'zod/mini'
import { keys, maybeFlag, maybeList, maybeNumber, maybeText, text } from './fieldTypes'
import type { Received } from './parse'

const AuthCustomerSchema = z.strictObject({
  ...keys(maybeText, '_id', 'username', 'first_name', 'last_name', 'email', 'phone'),
  /** `billing_country` has three letters, like the `iso3` of catalogue items. */
  ...keys(maybeText, 'billing_country', 'billing_currency', 'country', 'city', 'state', 'zipcode'),
  ...keys(maybeText, 'payment_provider_id', 'payment_provider_name', 'shopping_cartId', 'shopping_cartName'),
  ...keys(maybeText, 'plan', 'productStatus', 'originalCreatedAt'),
  ...keys(maybeNumber, 'billing_taxrate', 'credit_amount', 'wallet_amount'),
  ...keys(maybeFlag, 'mandatory_email', 'mandatory_phone', 'disabled'),
})

const AuthWalletSchema = z.strictObject({ balance: maybeNumber, enabled: maybeFlag })

const AuthUserSchema = z.strictObject({
  username: maybeText,
  customer: z.optional(AuthCustomerSchema),
  wallet: z.optional(AuthWalletSchema),
  /** The viewer's location, for the URLs of ad-supported streams. */
  ...keys(maybeText, 'country', 'latitude', 'longitude'),
  extra_products: maybeList,
})

const ProductRefSchema = z.looseObject({
  product: z.optional(
    z.looseObject({
      ...keys(maybeText, '_id', 'name'),
      /** Ids of the product's bundles by kind, such as "movies". */
      items: z.optional(z.looseObject({ bundles: z.optional(z.record(text, z.array(text))) })),
    }),
  ),
})

/** The complete record of the user, of which `AuthUserSchema` describes a part. */
export const AccountUserSchema = z.looseObject({
  ...AuthUserSchema.shape,
  /** "active" or "expired", for example. */
  status: maybeText,
  /** End of the subscription, in unix seconds. */
  expire: maybeNumber,
  deleted: maybeFlag,
  ...keys(maybeText, 'crm', 'city'),
  customer: z.optional(z.looseObject({ ...AuthCustomerSchema.shape, is_deleted: maybeFlag })),
  base_product: z.optional(ProductRefSchema),
  extra_products: z.optional(z.array(ProductRefSchema)),
  tokens: z.optional(z.array(z.looseObject(keys(maybeText, 'uuid', 'token')))),
})

export type AccountUser = Received<z.output<typeof AccountUserSchema>>

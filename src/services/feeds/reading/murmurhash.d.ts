/**
 * Declares just the hash function that `episodeKeys` calls, over bytes.
 */
declare module 'murmurhash3js-revisited' {
  const hashes: { x86: { hash32(bytes: Uint8Array, seed?: number): number } }
  export default hashes
}

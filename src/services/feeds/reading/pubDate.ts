import dayjs from 'dayjs'

/**
 * Abbreviations of time zones that a browser engine might not parse. "BST" is British Summer Time here, though other
 * regions use it too.
 */
const ZONES: Record<string, string> = {
  '-1000': 'HST',
  '-0900': 'AKST',
  '-0800': 'AKDT',
  '-0400': 'AST',
  '-0330': 'NST',
  '-0300': 'ADT ART BRT',
  '-0230': 'NDT',
  '+0000': 'WET',
  '+0100': 'BST CET MET WAT WEST',
  '+0200': 'CAT CEST EET MEST SAST',
  '+0300': 'EAT EEST MSK TRT',
  '+0400': 'GST',
  '+0500': 'PKT',
  '+0530': 'IST',
  '+0700': 'ICT WIB',
  '+0800': 'AWST HKT MYT PHT SGT',
  '+0900': 'JST KST',
  '+0930': 'ACST',
  '+1000': 'AEST',
  '+1030': 'ACDT',
  '+1100': 'AEDT',
  '+1200': 'NZST',
  '+1300': 'NZDT',
}
const OFFSETS = new Map(
  Object.entries(ZONES).flatMap(([offset, names]) => names.split(' ').map(name => [name, offset])),
)

/** In unix seconds, or undefined if the text can't be parsed. */
export function pubDateToEpoch(text: string | undefined): number | undefined {
  const date = dayjs(text?.replace(/[A-Z]+$/, zone => OFFSETS.get(zone) ?? zone) || null)
  return date.isValid() ? Math.floor(date.valueOf() / 1000) : undefined
}

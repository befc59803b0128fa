/*
 * Checks which meaning each status gets, and that a body counts as HTML by how it begins.
 */
import { expect, test } from 'vitest'
import { isHtmlPage, meaningOfStatus, type ResponseMeaning } from './responseMeaning'

// Status 0, for no response, lies outside the ranges of the other meanings and so ends up as an
// outage.
test.each<[ResponseMeaning, number[]]>([
  ['ok', [200, 204, 206]],
  ['outage', [0, 408, 429, 500, 502, 503, 504]],
  ['refused', [400, 401, 403, 409, 422]],
  ['gone', [404, 410]],
])('the meaning "%s" belongs to the statuses %j', (meaning, statuses) => {
  expect(statuses.map(meaningOfStatus)).toEqual(statuses.map(() => meaning))
})

// An XML declaration or a comment may precede the HTML tag, but other content may not: `<tt` comes
// before `<head/>` in the subtitles, so they don't match.
test.each([
  ['<!DOCTYPE html><title>Welcome</title>', true],
  ['\n<!-- Blocked --><HTML><BODY>Access denied</BODY></HTML>', true],
  ['<?xml version="1.0"?>\n<!DOCTYPE html PUBLIC "-//W3C//DTD XHTML 1.0 Strict//EN"><html>', true],
  ['<meta http-equiv="refresh" content="0; url=/login">', true],
  ['{"error":"Use <html> without a body."}', false],
  ['Unauthorized', false],
  ['<?xml version="1.0"?><Error><Code>AccessDenied</Code></Error>', false],
  // Subtitles and a DASH manifest.
  ['<?xml version="1.0"?><tt xmlns="http://www.w3.org/ns/ttml"><head/><body/></tt>', false],
  ['<MPD type="static">', false],
])('%s is an HTML page: %s', (body, isPage) => expect(isHtmlPage(body)).toBe(isPage))

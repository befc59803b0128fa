import { expect, test } from 'vitest'
import { setTranslations } from '../texts/texts'
import { faultText, readResponse } from './serviceResponse'

const translations = { too_poor: 'Not enough credit', error_refused: 'Not accepted', error_outage: 'Out of order' }

test.each<[number, string, string, boolean]>([
  // The viewer sees the readable reason, whichever field holds it.
  [200, '{"success":false,"error":"E402","reason":"too_poor"}', 'Not enough credit', true],
  [200, '{"success":false,"error":402,"reason":"too_poor"}', 'Not enough credit', true],
  [200, '{"success":false,"error":"too_poor","reason":"Payment required"}', 'Not enough credit', true],
  [200, '{"success":false,"error":"Please call us.","reason":"E-7"}', 'Please call us.', true],
  [500, '{"success":false,"error":"too_poor"}', 'Not enough credit', true],
  // An outage doesn't blame the viewer's input.
  [500, '{"success":false,"error":"connect ECONNREFUSED 10.0.0.5:27017"}', 'Out of order', false],
  [503, '{"success":false,"reason":"Service is temporarily unavailable"}', 'Out of order', false],
  [502, '{"error":"Upstream request timeout"}', 'Out of order', false],
  [408, '{"success":false,"error":"Request Timeout"}', 'Out of order', false],
  // Without `success: false`, these refusals may come from a gateway, and don't blame the input.
  [401, '{"success":false}', 'Not accepted', true],
  [401, 'Unauthorized', 'Not accepted', false],
  [403, '', 'Not accepted', false],
  [403, '<?xml version="1.0"?><Error><Code>AccessDenied</Code></Error>', 'Not accepted', false],
  [404, 'Not found', 'Not accepted', false],
  [404, '{"error":"no_route"}', 'Not accepted', false],
  // An HTML page comes from a gateway, and says nothing about the request.
  [200, '<!DOCTYPE html><title>Welcome</title>', 'Out of order', false],
  [401, '<html>', 'Out of order', false],
  [403, '<!-- Blocked --><HTML><BODY>Access denied</BODY></HTML>', 'Out of order', false],
  [404, '<html>', 'Out of order', false],
  [400, '{"success":false,"error":"Use <html> without a body."}', 'Use <html> without a body.', true],
])(
  'for status %i and body %s, the viewer sees "%s"; the input counts as wrong: %s',
  async (status, body, text, isDenied) => {
    setTranslations([{ language: 'English', translations }])
    const response = await readResponse(Promise.resolve(new Response(body, { status })))
    expect([faultText(response), response.isDenied]).toEqual([text, isDenied])
  },
)

// Polyfills for the features that Chromium 85 lacks. Only engines that need them load this file (see
// legacyBrowserPlugin.mjs).
import 'core-js/modules/es.array.at.js'
import 'core-js/modules/es.array.find-last.js'
import 'core-js/modules/es.array.find-last-index.js'
import 'core-js/modules/es.array.to-reversed.js'
import 'core-js/modules/es.array.to-sorted.js'
import 'core-js/modules/es.array.to-spliced.js'
import 'core-js/modules/es.array.with.js'
import 'core-js/modules/es.object.has-own.js'
import 'core-js/modules/es.promise.with-resolvers.js'
import 'core-js/modules/es.string.at-alternative.js'
import 'core-js/modules/es.typed-array.at.js'
import 'core-js/modules/web.structured-clone.js'

window.reportError ??= error => {
  setTimeout(() => {
    throw error
  })
}

Element.prototype.replaceChildren ??= /** @this {Element} */ function (...children) {
  this.textContent = ''
  this.append(...children)
}

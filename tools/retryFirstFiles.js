// Requests the page's first script and style sheet again if they fail. Otherwise the page would stay black or lose its
// layout, and a television has no key that reloads it.
addEventListener(
  'error',
  ({ target, timeStamp }) => {
    const [navigation] = performance.getEntriesByType('navigation')
    const isReloaded = navigation instanceof PerformanceNavigationTiming && navigation.type === 'reload'
    // A file may be missing for good, on many devices at once.
    const delay = (isReloaded ? 15000 : 3000) * (1 + Math.random())
    // During an outage, a reload would end at an error page for good, unless a service worker has a copy of the page.
    const hasPage = async () =>
      navigator.serviceWorker?.controller || (await fetch('', { cache: 'reload' }).catch(() => undefined))?.ok
    const reload = async () => ((await hasPage()) ? location.reload() : setTimeout(reload, delay))

    // `timeStamp` is the time since the page began to load, so each delay is about twice the one before.
    if (target instanceof HTMLLinkElement && target.rel === 'stylesheet')
      setTimeout(() => target.replaceWith(target.cloneNode()), delay + timeStamp)
    if (target instanceof HTMLScriptElement && target.type === 'module')
      setTimeout(() => document.querySelector('#root > *') || reload(), delay)
  },
  true,
)

// Replaces the streaming library's function for requests, because the library would take an HTML page with the status
// 200 for media.
import shaka from 'shaka-player/dist/shaka-player.compiled-es2021'
import { BAD_GATEWAY, isHtmlFile } from './responseMeaning'

const { HttpFetchPlugin, HttpXHRPlugin, NetworkingEngine } = shaka.net
const { Category, Code, Severity } = shaka.util.Error

const usesFetch = HttpFetchPlugin.isSupported()

const request: shaka.extern.SchemePlugin = (url, options, type, ...others) => {
  const operation = (usesFetch ? HttpFetchPlugin : HttpXHRPlugin).parse(url, options, type, ...others)
  const checkResponse = (response: shaka.extern.Response) => {
    if (!isHtmlFile(new Uint8Array(response.data as ArrayBuffer))) return response
    const data = [url, BAD_GATEWAY, '', response.headers, type, url]
    throw new shaka.util.Error(Severity.RECOVERABLE, Category.NETWORK, Code.BAD_HTTP_STATUS, ...data)
  }
  const onError = async (error: shaka.util.Error) => {
    // Updates the browser's cache, from which the next attempt might get the same 410.
    if (error.code === Code.BAD_HTTP_STATUS && error.data[1] === 410)
      await fetch(url, { cache: 'reload' }).catch(() => {})
    throw error
  }
  return new shaka.util.AbortableOperation(operation.promise.then(checkResponse, onError), () => operation.abort())
}

for (const scheme of ['http', 'https'])
  NetworkingEngine.registerScheme(scheme, request, NetworkingEngine.PluginPriority.APPLICATION, usesFetch)

// The streaming library without an application, for comparison. Any key plays the URL after the "#".
import shaka from 'shaka-player/dist/shaka-player.compiled-es2021'

const player = new shaka.Player()
await player.attach(document.querySelector('video') as HTMLVideoElement)
addEventListener('keydown', () => player.load(location.hash.slice(1)))
document.body.dataset.ready = ''

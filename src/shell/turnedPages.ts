import { isPhoneSideways } from '../base/app/layout/layoutSize'
import { onSizeChange } from '../base/host/window/windowSize'

/**
 * Turns pages by 90 degrees while a phone is held in landscape, so that they keep their portrait layout.
 * `setTurningWithDevice` exempts pages.
 */
export function keepPortraitLayout(): void {
  const style = document.createElement('style')
  style.id = 'dynamic-root-style'
  style.textContent = ROTATION_RULE
  document.head.append(style)
  markSideways()
  onSizeChange(markSideways)
}

// Media queries can't tell a phone that is held sideways from one whose window has become low.
const markSideways = () => document.documentElement.toggleAttribute('data-sideways', isPhoneSideways())

const ROTATION_RULE = `
@media (hover: none) and (pointer: coarse) {
  html[data-sideways]:not([data-turns-with-device]) #root {
    position: absolute;
    top: 0;
    left: calc(-1 * var(--window-height, 100vh));
    width: var(--window-height, 100vh);
    height: 100vw;
    transform: rotate(-90deg);
    transform-origin: right top;
    z-index: 9999;
  }
  /* For touches, Chromium applies touch-action and overflow along the window's axes, so the rotated page needs other
     values. */
  @supports (-webkit-tap-highlight-color: red) and (not (-webkit-touch-callout: none)) {
    html[data-sideways]:not([data-turns-with-device]) {
      --pan-x: pan-y;
      --pan-y: pan-x;
      --contains-x: auto contain;
      --across: auto;
      --snaps: none;
    }
    /* Scroll snapping doesn't work in a rotated list, so the list of reels is turned back, and each reel is rotated
       instead. */
    html[data-sideways] .reels-pager {
      width: 100vw;
      height: var(--window-height, 100vh);
      overflow: scroll hidden;
      scroll-snap-type: x mandatory;
      transform: rotate(90deg) translateY(-100%);
      transform-origin: left top;
    }
    html[data-sideways] .reels-cell {
      top: 0;
      left: calc(var(--place) * 100%);
      width: var(--window-height, 100vh);
      height: 100vw;
      transform: rotate(-90deg) translateX(-100%);
      transform-origin: left top;
    }
  }
}
/* The visible height, without the browser's bars. */
@supports (width: 100dvh) {
  :root { --window-height: 100dvh; }
}`

/*
 * Draws four scenes as strings of SVG markup. Sizes scale with the context's unit, positions come
 * from its horizon and focus, and shade turns a lightness into a colour. The parts are joined from
 * back to front, so each one covers what was drawn before it, and reordering them changes what is
 * visible. Random choices are taken in the order of the calls.
 */
import {
  disc,
  draw,
  groundColors,
  indexRange,
  line,
  outline,
  personFromBehind,
  ridge,
  type SceneContext,
  sun,
} from './brush'

export function planet(context: SceneContext): string {
  const { width, top, horizon, focus, unit, shade, near, glow, random } = context
  const radius = unit * random.between(24, 38)
  // The factor sets how far the planet rises: 0.6 leaves its lower part below the horizon, 1.25
  // lifts it clear. The lower limit keeps its upper edge from passing `top`. With horizon 70, top
  // 6 and radius 30, a factor of 1.25 gives 32.5, which becomes 36.
  const y = Math.max(horizon - radius * random.pick([0.6, 1.05, 1.25]), top + radius)
  const stars = indexRange(26).map(() => {
    const size = random.between(2, 5)
    return `M${random.between(0, width)} ${random.between(0, Math.round(horizon))}h${size}v${size}h-${size}z`
  })
  const ringed = random.chance(0.5)
  const tilt = random.pick([-24, -14, 18])
  // Draws half of a flat ellipse from left to right: sweep 1 takes the upper arc, sweep 0 the
  // lower one. The upper half is drawn before the planet and the lower half after it, so the ring
  // seems to pass around it.
  const ring = (sweep: number) =>
    `<g transform="rotate(${tilt} ${Math.round(focus)} ${Math.round(y)})">${line(unit * 1.6, shade(glow), outline`M${focus - radius * 1.5} ${y}a${radius * 1.5} ${radius * 0.3} 0 0 ${sweep} ${radius * 3} 0`)}</g>`
  const [, far, front] = groundColors(context, 4)
  // The path after the disc shades a crescent on its right side: both arcs bulge to the right, and
  // the flatter one with 1.35 times the radius forms the inner edge. Planets without a ring get a
  // small moon instead. `ringed && …` can yield false, which has to be filtered out before
  // joining, or the word would end up in the markup.
  return [
    `<path fill="${shade(0.9)}" fill-opacity=".7" d="${stars.join('')}"/>`,
    ringed && ring(1),
    disc(focus, y, radius, shade(0.72)),
    draw(
      shade(0.34),
    )`M${focus} ${y - radius}a${radius} ${radius} 0 0 1 0 ${radius * 2}a${radius * 1.35} ${radius * 1.35} 0 0 0 0 ${-radius * 2}z`,
    ringed ? ring(0) : disc(focus - radius * 1.2, y - radius * 0.8, radius * 0.13, shade(glow)),
    ridge(context, horizon + unit * 5, unit * 9, far!),
    personFromBehind(focus - unit * 16, horizon + unit * 3, unit * 9, shade(near)),
    ridge(context, horizon + unit * 13, unit * 10, front!),
    ridge(context, horizon + unit * 26, unit * 6, shade(near)),
  ]
    .filter(Boolean)
    .join('')
}

/** A pattern of geometric shapes. */
export function shapes(context: SceneContext): string {
  const { width, height, top, horizon, unit, shade, near, random } = context
  // The width is divided by a whole number of columns, so that no tile is cut off at the right.
  // With a width of 200 and a unit of 2, tiles of about 50 fit 4 times.
  const side = Math.max(unit * 20, width / Math.round(width / (unit * 25)))
  const half = side / 2
  // Only whole rows are used, and the rest stays sky. Between top 12 and horizon 210, tiles of 50
  // make 3 rows.
  const rows = Math.floor((horizon - top) / side)
  // Rows are counted upwards from the horizon, so the lowest row stands on the ground. With 4
  // columns of 50 and the horizon at 210, index 5 is in the second column and the second row: x is
  // 50, y is 110.
  const tiles = indexRange(Math.round(width / side) * rows).map(index => {
    const x = (index % Math.round(width / side)) * side
    const y = horizon - (Math.floor(index / Math.round(width / side)) + 1) * side
    const fill = shade(random.pick([0.3, 0.45, 0.6, 0.75, 0.95]))
    // Functions, so that only the form that is picked gets drawn. The last one leaves its tile
    // empty.
    const forms = [
      () => disc(x + half, y + half, half, fill),
      () => draw(fill)`M${x} ${y + side}a${side} ${side} 0 0 1 ${side} ${-side}v${side}z`,
      () => draw(fill)`M${x} ${y}a${side} ${side} 0 0 1 ${side} ${side}h${-side}z`,
      () => draw(fill)`M${x} ${y + side}v${-half}a${half} ${half} 0 0 1 ${side} 0v${half}z`,
      () => draw(fill)`M${x} ${y + half}a${half} ${half} 0 0 0 ${side} 0zM${x} ${y}a${half} ${half} 0 0 0 ${side} 0z`,
      () => draw(fill)`M${x} ${y + side}l${side} ${-side}v${side}z`,
      () => '',
    ]
    return random.pick(forms)()
  })
  return tiles.join('') + draw(shade(near))`M0 ${horizon}H${width}V${height}H0z`
}

export function balloon(context: SceneContext): string {
  const { top, horizon, focus, unit, shade, near, glow, random } = context
  // `y` is the centre of the round upper part, not of the whole balloon, which reaches from `y -
  // r` down to the basket's lower edge at `y + 2r`.
  const flying = (x: number, y: number, r: number) =>
    draw(
      shade(glow),
    )`M${x - r} ${y}a${r} ${r} 0 0 1 ${r * 2} 0q0 ${r * 0.7} ${-r * 0.75} ${r * 1.5}h${-r * 0.5}q${-r * 0.75} ${-r * 0.8} ${-r * 0.75} ${-r * 1.5}z` +
    draw(
      shade(0.45),
    )`M${x - r * 0.5} ${y}q0 ${-r * 0.8} ${r * 0.5} ${-r}q${r * 0.5} ${r * 0.2} ${r * 0.5} ${r}q0 ${r * 0.8} ${-r * 0.3} ${r * 1.5}h${-r * 0.4}q${-r * 0.3} ${-r * 0.7} ${-r * 0.3} ${-r * 1.5}z` +
    draw(shade(near))`M${x - r * 0.2} ${y + r * 1.7}h${r * 0.4}v${r * 0.3}h${-r * 0.4}z`
  const r = unit * random.between(15, 21)
  // At 2.6 radii above the horizon, the basket ends 0.6 radii above it. Where the sky is too low
  // for that, the upper limit wins: with horizon 70, top 6 and r 20, 18 becomes 26, and the basket
  // ends at 66.
  const high = Math.max(horizon - r * 2.6, top + r)
  const aside = random.pick([-1, 1])
  // The first two ground colours make ridges behind the balloons, the others make ridges in front
  // of them.
  return [
    ...groundColors(context, 4)
      .slice(0, 2)
      .map((fill, index) => ridge(context, horizon + unit * index * 7, unit * 12, fill)),
    flying(focus + aside * unit * 30, high + r * 1.4, r * 0.34),
    flying(focus, high, r),
    flying(focus - aside * unit * 32, Math.max(top + r * 0.5, high - r * 0.5), r * 0.45),
    ...groundColors(context, 4)
      .slice(2)
      .map((fill, index) => ridge(context, horizon + unit * (15 + index * 9), unit * 8, fill)),
  ].join('')
}

/** A person with an umbrella under a lamp. */
export function rain(context: SceneContext): string {
  const { width, height, top, horizon, focus, unit, shade, near, glow, random } = context
  const ground = horizon + unit * 8
  const lamp = focus + unit * random.pick([-20, 20])
  const high = Math.max(ground - unit * 66, top + unit * 4)
  // Drops lean to the left as they fall. Some reach below the ground line, but the ground is drawn
  // later and covers their ends.
  const drops = indexRange(60).map(() => {
    const [x, y, long] = [random.between(0, width), random.between(0, Math.round(ground)), unit * random.between(3, 9)]
    return outline`M${x} ${y}l${-long * 0.22} ${long}`
  })
  const ink = shade(near)
  const head = ground - unit * 25
  // The lamp borrows the sun with the lightest glow, so it stays bright even if the mood's own
  // glow is darker. The umbrella comes last to cover the person's head. Its three scallops are
  // 8.6, 8.8 and 8.6 units wide, which adds up to the 26 units of its arc.
  return [
    sun({ ...context, glow: 1 }, lamp, high + unit * 3, unit * 4.5),
    `<path fill="${shade(glow)}" fill-opacity=".16" d="${outline`M${lamp - unit * 3} ${high}h${unit * 6}L${lamp + unit * 34} ${ground}h${-unit * 68}z`}"/>`,
    draw(
      ink,
    )`M${lamp - unit * 0.6} ${high}h${unit * 1.2}V${ground}h${-unit * 1.2}zM${lamp - unit * 5} ${high}h${unit * 10}l${-unit * 3} ${-unit * 3}h${-unit * 4}z`,
    `<g opacity=".45">${line(unit * 0.25, shade(0.85), drops.join(''))}</g>`,
    draw(ink)`M0 ${ground}H${width}V${height}H0z`,
    `<ellipse cx="${Math.round(lamp)}" cy="${Math.round(ground + unit * 2)}" rx="${Math.round(unit * 32)}" ry="${Math.round(unit * 3)}" fill="${shade(0.36)}"/>`,
    personFromBehind(focus, ground + unit * 2, unit * 25, ink),
    draw(
      shade(0.72),
    )`M${focus - unit * 13} ${head + unit}a${unit * 13} ${unit * 12} 0 0 1 ${unit * 26} 0q${-unit * 4.3} ${-unit * 3} ${-unit * 8.6} 0q${-unit * 4.4} ${-unit * 3} ${-unit * 8.8} 0q${-unit * 4.3} ${-unit * 3} ${-unit * 8.6} 0z`,
  ].join('')
}

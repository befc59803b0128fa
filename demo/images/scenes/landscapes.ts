/*
 * Draws natural scenes: hills, sea, forest, a mountain, dunes and birds over reeds. The functions
 * take a `SceneContext` and return SVG elements as one string, painted from the sky to the nearest
 * ground. Layers reach down to the bottom edge, so a nearer one covers the lower part of those
 * behind it. Many parts are computed before the sun that is painted behind them. The order of the
 * statements therefore decides which random values a part gets, and the order in the returned
 * string decides what is in front.
 */
import { disc, draw, groundColors, indexRange, personFromBehind, ridge, type SceneContext, sun } from './brush'

export function hills(context: SceneContext): string {
  const { height, horizon, focus, unit, random } = context
  const depth = (height - horizon) / 5
  // The five ridges start at equal distances down the ground. Their possible rise shrinks from 16
  // to 12 units towards the viewer.
  const layers = groundColors(context, 5).map((fill, index) =>
    ridge(context, horizon + index * depth, unit * (16 - index), fill, random.between(2, 4)),
  )
  const light = sun(context, focus, horizon - unit * random.between(12, 36), unit * random.between(8, 18))
  return light + layers.join('')
}

export function sea(context: SceneContext): string {
  const { width, height, horizon, focus, unit, shade, far, near, glow, random } = context
  const radius = unit * random.between(14, 27)
  const waters = indexRange(5).map(index => {
    // The exponent crowds the bands near the horizon, as perspective does: they begin at about 0,
    // 0.09, 0.25, 0.46 and 0.72 of the water's height.
    const top = horizon + (height - horizon) * (index / 5) ** 1.5
    return draw(shade(far * 0.9 + (near - far * 0.9) * (index / 4)))`M0 ${top}H${width}V${height}H0z`
  })
  // Reflections of the sun, which become shorter, darker and more widely spaced towards the
  // viewer. The spacing comes from the squared term: the first gap is about 2.7 units, the next
  // 3.2.
  const glints = indexRange(8).map(index => {
    const long = radius * (1.7 - index * 0.17) * (random.between(60, 110) / 100)
    const x = focus - long / 2 + random.between(-3, 3) * unit
    const y = horizon + unit * (1.6 + index * 2.4 + index * index * 0.28)
    return draw(shade(glow - index * 0.08))`M${x} ${y}h${long}v${unit * 0.9}h${-long}z`
  })
  const boat = focus + unit * random.pick([-30, -22, 20, 28])
  const hull = horizon + unit * 2.4
  const sails = random.chance(0.7)
    ? draw(
        shade(near),
      )`M${boat} ${hull - unit * 15}v${unit * 13}h${unit * 7}zM${boat - unit} ${hull - unit * 12}v${unit * 10}h${-unit * 4}zM${boat - unit * 7} ${hull - unit}h${unit * 15}l${-unit * 2} ${unit * 2}h${-unit * 11}z`
    : ''
  // The water covers what is below the horizon. With the factor 0 the sun is half set, and with
  // 1.3 it is clear of the water, unless `sun` moves it down to fit below `top`.
  return (
    sun(context, focus, horizon - radius * random.pick([0, 0.35, 1.3]), radius) +
    waters.join('') +
    glints.join('') +
    sails
  )
}

export function forest(context: SceneContext): string {
  const { width, height, horizon, focus, unit, random } = context
  const rows = groundColors(context, 4).map((fill, row) => {
    const base = horizon + unit * (6 + row * row * 4)
    let trees = ''
    // Goes 8 units past the right edge, so that a tree rooted outside can still reach into the
    // image. The step depends on the tree's height and is above 0, which ends the loop.
    for (let x = -unit * random.between(0, 8); x < width + unit * 8; ) {
      const tall = unit * random.between(20, 34) * (0.75 + row * 0.24)
      // The tiers begin at 0, 0.25 and 0.5 of the height and are 0.42 high, so they overlap. The
      // last one ends 8% above `base`. That is at most about 4 units, and the ground, which begins
      // 8 units above `base`, closes the gap.
      for (const tier of indexRange(3)) {
        const half = tall * (0.11 + tier * 0.045)
        trees += `M${Math.round(x)} ${Math.round(base - tall + (tier * tall) / 4)}l${Math.round(half)} ${Math.round(tall * 0.42)}h${Math.round(-half * 2)}z`
      }
      x += tall * random.between(20, 42) * 0.01
    }
    // Trees and ground are one path and run in the same direction, clockwise. With the default
    // fill rule, a reversed shape would cut holes where they overlap.
    return `<path fill="${fill}" d="${trees}M0 ${Math.round(base - unit * 8)}H${width}V${height}H0z"/>`
  })
  return sun(context, focus, horizon - unit * random.between(24, 38), unit * random.between(12, 22)) + rows.join('')
}

export function peak(context: SceneContext): string {
  const { top: sky, horizon, focus, unit, shade, far, near, glow, random } = context
  const tall = Math.min(unit * random.between(42, 66), horizon - sky)
  const top = horizon - tall
  const base = horizon + unit * 14
  const slope = random.between(75, 110) / 100
  const [left, right] = [focus - tall * slope, focus + tall * slope * 1.1]
  const snow = tall * random.between(20, 34) * 0.01
  // The share of the slope that the snow covers, so that its outer corners lie on the mountain's
  // edges. With `tall` at 50 units and `snow` at 12.5, it is 12.5 / 64, or about 0.2.
  const down = snow / (base - top)
  const light = sun(
    context,
    focus + unit * random.pick([-30, 28]),
    top + unit * random.between(0, 16),
    unit * random.between(7, 13),
  )
  const faces =
    draw(shade(far + (near - far) * 0.35))`M${focus} ${top}L${right} ${base}H${left}z` +
    draw(
      shade(far + (near - far) * 0.75),
    )`M${focus} ${top}l${unit * random.between(-5, 8)} ${tall * 0.45}L${focus - unit * 4} ${base}H${right}z` +
    draw(
      shade(glow),
    )`M${focus} ${top}L${focus + (right - focus) * down} ${top + snow}L${focus + snow * 0.5} ${top + snow * 0.78}L${focus + snow * 0.2} ${top + snow * 1.25}L${focus - snow * 0.15} ${top + snow * 0.8}L${focus - snow * 0.5} ${top + snow * 1.15}L${focus + (left - focus) * down} ${top + snow}z`
  // The first of these ridges stays between 1 and 10 units below the horizon, and the mountain
  // ends at 14, so its straight base is hidden.
  const feet = groundColors(context, 4)
    .slice(1)
    .map((fill, index) => ridge(context, horizon + unit * (10 + index * 9), unit * 9, fill))
  return light + ridge(context, horizon + unit * 2, unit * 22, shade(far), 4) + faces + feet.join('')
}

export function dunes(context: SceneContext): string {
  const { width, height, horizon, focus, unit, shade, far, near, random } = context
  const crests = indexRange(4).map(index => {
    const y = horizon + unit * index * index * 4.5
    const x = index % 2 === 0 ? focus : focus + unit * random.pick([-42, 40])
    const top = y - unit * (12 - index * 2)
    const tone = far + ((near - far) * index) / 3
    const lee = (x + width) / 2
    // The whole dune comes first in a lighter tone, then its side to the right of the crest in a
    // darker one. Both use the same curve from the crest to the right edge and must change
    // together.
    return (
      draw(
        shade(tone + 0.12),
      )`M0 ${y + unit * 5}Q${x * 0.6} ${y} ${x} ${top}Q${lee} ${y} ${width} ${y + unit * 4}V${height}H0z` +
      draw(
        shade(tone),
      )`M${x} ${top}Q${lee} ${y} ${width} ${y + unit * 4}V${height}H${x - unit * 20}Q${x + unit * 26} ${y + unit * 22} ${x} ${top}z`
    )
  })
  const light = sun(
    context,
    focus + unit * random.pick([-26, 24]),
    horizon - unit * random.between(24, 40),
    unit * random.between(9, 19),
  )
  return (
    light + crests[0] + personFromBehind(focus, horizon - unit * 11, unit * 9, shade(near)) + crests.slice(1).join('')
  )
}

/** Birds in front of a large sun, above reeds. */
export function birds(context: SceneContext): string {
  const { width, top, horizon, focus, unit, shade, near, random } = context
  const y = Math.max(horizon - unit * 26, top + unit * 26)
  const flock = indexRange(random.between(5, 9)).map(() => {
    const wing = unit * random.between(3, 7)
    const [x, at] = [focus + unit * random.between(-36, 36), y + unit * random.between(-18, 14)]
    // The four curves add up to 0 in both directions, so the bird's outline closes where it began.
    // The wing tips are 1.5 `wing` to either side and half a `wing` above the start.
    return draw(
      shade(near),
    )`M${x} ${at}q${-wing * 0.5} ${-wing * 0.8} ${-wing * 1.5} ${-wing * 0.5}q${wing} ${wing * 0.1} ${wing * 1.5} ${wing}q${wing * 0.5} ${-wing * 0.9} ${wing * 1.5} ${-wing}q${-wing} ${-wing * 0.3} ${-wing * 1.5} ${wing * 0.5}z`
  })
  const reeds = indexRange(22).map(() => {
    const [x, tall, lean] = [random.between(0, width), unit * random.between(12, 32), unit * random.between(-4, 5)]
    // A reed is 1 unit wide at its foot and ends in a point, shifted by `lean`.
    return draw(
      shade(near),
    )`M${x} ${horizon + unit * 12}q${lean * 0.2} ${-tall * 0.6} ${lean} ${-tall}q${unit - lean * 0.4} ${tall * 0.4} ${unit - lean} ${tall}z`
  })
  const [far, middle, front] = groundColors(context, 3)
  return (
    disc(focus, y, unit * random.between(24, 32), shade(context.glow)) +
    flock.join('') +
    ridge(context, horizon + unit * 2, unit * 5, far!, 2) +
    ridge(context, horizon + unit * 8, unit * 5, middle!, 2) +
    reeds.join('') +
    ridge(context, horizon + unit * 13, unit * 4, front!, 2)
  )
}

/*
 * Draws scenes with something built in them, from a house on a hill to a room with a window. A
 * scene function derives its coordinates from `horizon`, `focus` and `unit`, takes tones from
 * `shade`, and returns SVG elements joined into one string. Later elements cover earlier ones, so
 * the string runs from the background to the foreground. Random values are used up in the order of
 * evaluation, which can differ from the order of painting. Adding, removing or moving a random
 * call therefore changes what the rest of the scene gets from the same seed.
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

/**
 * The walls reach 9 units below `ground`, and the hill painted last has its highest point about 2
 * units below it. The hill thus overlaps the foot of the house, and no gap shows between them.
 */
export function house(context: SceneContext): string {
  const { width, height, horizon, focus, unit, shade, glow, random } = context
  const [far, middle, near, front] = groundColors(context, 4) as [string, string, string, string]
  const wide = unit * random.between(15, 24)
  const tall = wide * 0.62
  const ground = horizon + unit * 3
  const left = focus - wide / 2
  // The chimney starts at the eaves and rises by half of `wide`. The roof rises by 0.45 of it, so
  // the chimney stands out 0.05 of the width above the gable.
  const chimney = focus + wide * random.pick([-0.3, 0.22])
  // Within this function the name hides the exported scene `window`.
  const window = (x: number) =>
    draw(shade(glow))`M${x} ${ground - tall * 0.72}h${wide * 0.16}v${wide * 0.2}h${-wide * 0.16}z`
  // Shares of the width at which windows begin. A window takes up 0.16, so a single one covers
  // 0.42 to 0.58, and a pair covers 0.18 to 0.34 and 0.66 to 0.82. Both layouts are symmetrical.
  const windows = random.chance(0.5) ? [0.18, 0.66] : [0.42]
  const tree = focus + wide * random.pick([-1.25, 1.2])
  // The foliage spans from 3 to 0.6 crowns above `ground`. The trunk begins at 1 crown, so the two
  // overlap by 0.4 and stay joined.
  const crown = wide * random.between(24, 42) * 0.01
  return [
    sun(
      context,
      focus + unit * random.between(-12, 12),
      horizon - unit * random.between(18, 30),
      unit * random.between(18, 30),
    ),
    ridge(context, horizon - unit * 2, unit * 12, far),
    ridge(context, horizon + unit * 3, unit * 6, middle),
    draw(near)`M${tree - unit * 0.5} ${ground - crown}h${unit}v${crown + unit * 8}h${-unit}z`,
    draw(
      near,
    )`M${tree} ${ground - crown * 3}c${crown} 0 ${crown * 1.3} ${crown * 2.4} 0 ${crown * 2.4}c${-crown * 1.3} 0 ${-crown} ${-crown * 2.4} 0 ${-crown * 2.4}z`,
    draw(front)`M${chimney} ${ground - tall - wide * 0.5}h${wide * 0.09}v${wide * 0.5}h${-wide * 0.09}z`,
    draw(
      front,
    )`M${left} ${ground + unit * 9}v${-tall - unit * 9}L${focus} ${ground - tall - wide * 0.45}L${left + wide} ${ground - tall}v${tall + unit * 9}z`,
    ...windows.map(share => window(left + wide * share)),
    draw(
      front,
    )`M${-unit * 10} ${ground + unit * 16}Q${focus} ${ground - unit * 12} ${width + unit * 10} ${ground + unit * 16}V${height}H${-unit * 10}z`,
  ].join('')
}

/** A person in an open door, and the light that falls through it. */
export function doorway(context: SceneContext): string {
  const { width, height, top, horizon, focus, unit, shade, glow, random } = context
  const floor = horizon + unit * 8
  const wide = unit * random.between(20, 32)
  // The cap keeps the top of the door at least 6 units below `top` when there is little room above
  // the floor.
  const tall = Math.min(unit * random.between(60, 80), floor - top - unit * 6)
  const [left, right] = [focus - wide / 2, focus + wide / 2]
  // The arch is a half circle with the radius `wide / 2`, so its sides are shorter by that much
  // and both forms are `tall` high. With 24 units by 60, the sides rise 48 and the arch adds 12.
  const opening = random.chance(0.4)
    ? draw(shade(glow))`M${left} ${floor}v${wide / 2 - tall}a${wide / 2} ${wide / 2} 0 0 1 ${wide} 0V${floor}z`
    : draw(shade(glow))`M${left} ${floor}v${-tall}h${wide}V${floor}z`
  // The light and the person's shadow share this shift at the bottom edge, so that they fall in
  // the same direction.
  const slant = unit * random.pick([-14, 14])
  // A patch of light from the threshold to the bottom edge. `inset` narrows its upper end on both
  // sides, and `spread` is half the width of its lower end. The brighter, narrower patch is
  // painted over the wide one.
  const light = (inset: number, spread: number) =>
    outline`M${left + inset} ${floor}H${right - inset}L${focus + spread + slant} ${height}H${focus - spread + slant}z`
  return [
    draw(shade(0.13))`M0 0H${width}V${height}H0z`,
    draw(shade(0.09))`M0 0H${left - unit * 12}V${floor}H0z`,
    draw(shade(0.18))`M${right + unit * 12} 0H${width}V${floor}H${right + unit * 12}z`,
    opening,
    draw(shade(0.05))`M0 ${floor}H${width}V${height}H0z`,
    `<path fill="${shade(0.42)}" d="${light(0, unit * 44)}"/><path fill="${shade(0.6)}" d="${light(wide * 0.25, unit * 20)}"/>`,
    draw(
      shade(0.06),
    )`M${focus - unit * 1.6} ${floor + unit}h${unit * 3.2}L${focus + unit * 7 + slant} ${height}h${-unit * 10}z`,
    personFromBehind(focus, floor + unit * 2, unit * 25, shade(0.02)),
  ].join('')
}

export function city(context: SceneContext): string {
  const { width, height, horizon, focus, unit, shade, glow, random } = context
  // The rows are worked out before the sun, although the sun is painted first. Swapping the two
  // would give both other random values.
  const rows = groundColors(context, 3).map((fill, row) => {
    const base = horizon + unit * (4 + row * 9)
    let roofs = `M0 ${height}`
    let details = ''
    let lights = ''
    // The step is at the end of the body, because a building's width is random. The first building
    // may begin up to 6 units outside the left edge, so it can appear cut off.
    for (let x = -random.between(0, 6) * unit; x < width; ) {
      const wide = unit * random.between(7, 13)
      // Is 1 at `focus` and falls evenly to 0 at a distance of 70 units. A building 35 units away
      // gets half of the extra 10 to 30 units, which makes the skyline peak around the subject.
      const central = Math.max(0, 1 - Math.abs(x + wide / 2 - focus) / (unit * 70))
      const top = base - unit * (random.between(6, 22) + central * random.between(10, 30)) * (row === 2 ? 0.75 : 1)
      roofs += outline`L${x} ${top}H${x + wide}`
      if (random.chance(0.25)) details += outline`M${x + wide / 2} ${top}v${-unit * 8}h${unit * 0.6}v${unit * 8}z`
      // The factor `row` leaves the farthest row without lights. The middle row has up to 3 per
      // building and the front row 0, 2, 4 or 6.
      for (const floor of indexRange(row * random.between(0, 3))) {
        const at = x + wide * random.pick([0.2, 0.45, 0.7])
        lights += outline`M${at} ${top + unit * (3 + floor * 4)}h${unit * 1.3}v${unit * 1.8}h${-unit * 1.3}z`
      }
      x += wide
    }
    return `<path fill="${fill}" d="${roofs}V${height}z${details}"/><path fill="${shade(glow)}" d="${lights}"/>`
  })
  return sun(context, focus, horizon - unit * random.between(26, 42), unit * random.between(14, 28)) + rows.join('')
}

export function road(context: SceneContext): string {
  const { width, height, horizon, focus, unit, shade, near, glow, random } = context
  const radius = unit * random.between(14, 26)
  const foot = focus + unit * random.pick([-34, -18, 18])
  // These three functions define the perspective. Depth 0 is the horizon and 1 the bottom edge.
  // The road's half width grows from 0.8 to 46.8 units. Dashes and poles use the same functions as
  // the road surface, so they stay aligned with it.
  const x = (depth: number) => focus + (foot - focus) * depth
  const y = (depth: number) => horizon + (height - horizon) * depth
  const half = (depth: number) => unit * (0.8 + depth * 46)
  // A dash ends at 1.42 times the depth where it begins, for example 0.36 to 0.51, so dashes get
  // longer as they come nearer. Their width is 5% of the road's.
  const dashes = [0.03, 0.09, 0.19, 0.36, 0.62].map(from => {
    const to = from * 1.42
    const [behind, before] = [half(from) * 0.05, half(to) * 0.05]
    return draw(shade(glow))`M${x(from) - behind} ${y(from)}h${behind * 2}L${x(to) + before} ${y(to)}h${-before * 2}z`
  })
  const side = random.pick([-1.35, 1.35])
  // The factor 1.35 puts the poles beyond the edge of the road, which is at 1. Their height
  // follows the depth too, from about 9 units at 0.05 to 48 at 0.42.
  const poles = [0.05, 0.11, 0.22, 0.42].map(depth => {
    const tall = unit * (4 + depth * 105)
    const thick = Math.max(2, unit * depth * 2.4)
    const [at, top] = [x(depth) + side * half(depth), y(depth) - tall]
    return draw(
      shade(near),
    )`M${at} ${top}h${thick}v${tall}h${-thick}zM${at - tall * 0.1} ${top + tall * 0.07}h${tall * 0.2 + thick}v${thick}h${-tall * 0.2 - thick}z`
  })
  const [far, , middle] = groundColors(context, 5)
  return [
    sun(context, focus, horizon - radius * random.pick([0.2, 0.55, 1.5]), radius),
    ridge(context, horizon + unit, unit * 11, far!, 4),
    draw(middle!)`M0 ${horizon}H${width}V${height}H0z`,
    draw(shade(near))`M${x(0) - half(0)} ${y(0)}h${half(0) * 2}L${x(1) + half(1)} ${y(1)}h${-half(1) * 2}z`,
    ...dashes,
    ...poles,
  ].join('')
}

export function lighthouse(context: SceneContext): string {
  const { width, height, top, horizon, focus, unit, shade, far, near, glow, random } = context
  const tall = Math.min(unit * random.between(44, 60), horizon - top - unit * 8)
  const lamp = horizon - tall
  const side = random.pick([-1, 1])
  // A triangle with its tip at the lamp. Its far end is centred 6 units higher, so the beam points
  // slightly upwards. The length of 1.2 widths takes it past the edge of the image. Where the two
  // beams overlap, their opacities of 0.16 and 0.2 add up to about 0.33.
  const beam = (long: number, spread: number, opacity: number) =>
    `<path fill="${shade(glow)}" fill-opacity="${opacity}" d="${outline`M${focus} ${lamp}l${side * long} ${-spread - unit * 6}v${spread * 2}z`}"/>`
  const wall = unit * 4.4
  // `from` and `to` are shares of the height below the lamp. The half width of a stripe grows by
  // 0.5 `wall` over that height. The tower's grows by 0.55 if `tall` is 44 units, so the stripes
  // stay just inside its outline. Change the slopes together.
  const stripe = (from: number, to: number) =>
    draw(
      shade(near + 0.08),
    )`M${focus - wall * (0.7 + from * 0.5)} ${lamp + tall * from}h${wall * (1.4 + from)}L${focus + wall * (0.7 + to * 0.5)} ${lamp + tall * to}h${-wall * (1.4 + to)}z`
  return [
    beam(width * 1.2, unit * 26, 0.16),
    beam(width * 1.2, unit * 13, 0.2),
    draw(shade(far))`M0 ${horizon}H${width}V${height}H0z`,
    draw(shade((far + near) / 2))`M0 ${horizon + unit * 9}H${width}V${height}H0z`,
    draw(
      shade(0.86),
    )`M${focus - wall * 0.7} ${lamp}h${wall * 1.4}L${focus + wall * 1.3} ${horizon + unit * 4}h${-wall * 2.6}z`,
    stripe(0.18, 0.4),
    stripe(0.62, 0.84),
    draw(
      shade(near),
    )`M${focus - wall} ${lamp}h${wall * 2}v${-unit * 1.6}h${-wall * 2}zM${focus - wall * 0.8} ${lamp - unit * 6.5}h${wall * 1.6}l${-wall * 0.8} ${-unit * 5}z`,
    draw(shade(glow))`M${focus - wall * 0.55} ${lamp - unit * 1.6}h${wall * 1.1}v${-unit * 5}h${-wall * 1.1}z`,
    draw(
      shade(near + 0.04),
    )`M${focus - unit * 34} ${horizon + unit * 14}q${unit * 12} ${-unit * 14} ${unit * 30} ${-unit * 12}t${unit * 36} ${unit * 12}z`,
    draw(shade(near))`M0 ${horizon + unit * 20}q${width / 4} ${-unit * 5} ${width / 2} 0t${width / 2} 0V${height}H0z`,
  ].join('')
}

export function bridge(context: SceneContext): string {
  const { width, height, top, horizon, focus, unit, shade, far, near, random } = context
  const deck = horizon - unit * 4
  const tall = Math.min(unit * random.between(36, 50), deck - top - unit * 4)
  const span = unit * random.between(52, 66)
  // The towers are exactly one span apart, with `focus` off the middle between them. The cables
  // and the other towers repeat at this distance from the first.
  const towers = [focus - span * 0.62, focus + span * 0.38]
  const ink = shade(near)
  // A quadratic curve passes halfway between its control point and the middle of its ends. The
  // cable thus hangs down to (1 - 0.72) / 2 = 0.14 of `tall` above the deck.
  const cable = (from: number, to: number) =>
    line(
      unit * 0.7,
      ink,
      outline`M${from} ${deck - tall}Q${(from + to) / 2} ${deck + tall * 0.72} ${to} ${deck - tall}`,
    )
  const hangers = indexRange(Math.ceil(width / (unit * 5))).map(index => {
    const x = index * unit * 5
    // The position within a span, from 0 to 1. The remainder is negative to the left of the first
    // tower, hence the added 1: a quarter span to the left gives -0.25 + 1 = 0.75.
    const share = (((x - towers[0]!) / span) % 1) + (x < towers[0]! ? 1 : 0)
    // This is the cable's curve as a formula. In the middle of a span it gives 1 - 3.44 / 4 =
    // 0.14, the lowest point of the cable. If the 0.72 in `cable` changes, 3.44 must become twice
    // the sum of 1 and the new value.
    return outline`M${x} ${deck}v${-tall * (1 - 3.44 * share * (1 - share))}`
  })
  return [
    sun(
      context,
      focus + unit * random.between(-8, 8),
      horizon - unit * random.between(16, 34),
      unit * random.between(14, 25),
    ),
    ridge(context, horizon, unit * 12, shade(far), 3),
    draw(shade(far * 0.7 + near * 0.3))`M0 ${horizon}H${width}V${height}H0z`,
    draw(shade(far * 0.35 + near * 0.65))`M0 ${horizon + unit * 10}H${width}V${height}H0z`,
    ...[-2, -1, 0, 1, 2].map(index => cable(towers[0]! + span * index, towers[0]! + span * (index + 1))),
    line(unit * 0.3, ink, hangers.join('')),
    ...[-2, -1, 0, 1, 2, 3].map(index => {
      const x = towers[0]! + span * index
      return draw(ink)`M${x - unit * 1.6} ${deck - tall - unit * 2}h${unit * 3.2}V${horizon + unit * 4}h${-unit * 3.2}z`
    }),
    draw(ink)`M0 ${deck}H${width}v${unit * 2}H0z`,
    draw(ink)`M0 ${horizon + unit * 22}H${width}V${height}H0z`,
  ].join('')
}

/** Stairs up to the light. */
export function stairs(context: SceneContext): string {
  const { width, height, top, horizon, focus, unit, shade, glow, random } = context
  const side = random.pick([-1, 1])
  const [wide, high] = [unit * 9, unit * 6.5]
  // Leaves at least 30 units below `top`, enough for the person of 18 units on the landing.
  const landing = Math.max(horizon - high * 6, top + unit * 30)
  // Index 0 is the landing, and higher ones lead down and away from `side`. A step is filled to
  // the edge on that side and to the bottom, so the next one must be painted over it. The second
  // shape is the lit tread, which ends where the step above begins.
  const flight = indexRange(16).map(index => {
    const x = focus - side * (index - 0.5) * wide
    const y = landing + index * high
    return (
      draw(shade(0.5 - index * 0.036))`M${x} ${y}H${side > 0 ? width : 0}V${height}H${x}z` +
      draw(shade(0.8 - index * 0.05))`M${x} ${y}h${side * wide}v${unit}h${-side * wide}z`
    )
  })
  return [
    draw(shade(0.1))`M0 0H${width}V${height}H0z`,
    disc(focus + side * unit * 12, landing - unit * 12, unit * 38, shade(0.2)),
    disc(focus + side * unit * 12, landing - unit * 12, unit * 26, shade(glow)),
    ...flight,
    personFromBehind(focus + side * unit * 7, landing, unit * 18, shade(0.02)),
  ].join('')
}

/** A dark room with a view of the evening through its window. */
export function window(context: SceneContext): string {
  const { width, height, top, horizon, focus, unit, shade, far, near, random } = context
  const wide = unit * random.between(60, 72)
  const sill = horizon + unit * 4
  const tall = Math.min(unit * 72, sill - top - unit * 6)
  const left = focus - wide / 2
  const bars = outline`M${left + wide / 2 - unit} ${sill}v${-tall}h${unit * 2}v${tall}zM${left} ${sill - tall * 0.62}h${wide}v${-unit * 2}h${-wide}z`
  const wall = shade(0.07)
  const plant = left + wide * random.pick([0.24, 0.76])
  // Outer leaves are shorter: 15 units minus the lean, so 15 upright and 8 at a lean of 7. They
  // begin 5 units above the sill, inside the pot, which is 6 units high.
  const leaves = [-7, -3.5, 0, 3.5, 7].map(
    lean =>
      outline`M${plant} ${sill - unit * 5}q${unit * lean * 0.2} ${-unit * 8} ${unit * lean} ${-unit * (15 - Math.abs(lean))}q${unit * 2} ${unit * 8} ${-unit * lean} ${unit * (15 - Math.abs(lean))}z`,
  )
  // The sun and the ridges ignore the window frame. The wall has an opening for the pane and must
  // come after them to cut off what extends beyond it.
  return [
    sun(
      context,
      focus + unit * random.pick([-14, 13]),
      sill - tall * random.between(42, 76) * 0.01,
      unit * random.between(8, 13),
    ),
    ridge(context, sill - tall * 0.2, unit * 8, shade(far), 5),
    ridge(context, sill - tall * 0.06, unit * 7, shade((far + near) / 2), 4),
    `<path fill="${wall}" fill-rule="evenodd" d="${outline`M0 0H${width}V${height}H0zM${left} ${sill}h${wide}v${-tall}h${-wide}z`}"/>`,
    `<path fill="${wall}" d="${bars}"/>`,
    draw(shade(0.2))`M${left - unit * 4} ${sill}h${wide + unit * 8}v${unit * 3}h${-wide - unit * 8}z`,
    `<path fill="${shade(0)}" d="${leaves.join('')}${outline`M${plant - unit * 4} ${sill}l${-unit} ${-unit * 6}h${unit * 10}l${-unit} ${unit * 6}z`}"/>`,
  ].join('')
}

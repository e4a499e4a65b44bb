// What every 3D game stands on, beside the npm package "three", which is the engine. Add a game as ../kit/kit.ts says,
// with the page "own" in its game.json; nothing outside its folder is touched. Import all of this from here. Of ../kit/
// only numbers.ts and types may be imported; ../shared/ lends what needs no canvas: chance.ts, hook.ts, stored.ts.
//
// A game has its rules in files that know no page, no clock and no engine, so that tests play them in Node: they take the
// step and the time as arguments and tell what happens. What is seen and heard stands in other files, and play.ts joins
// them. ../skyhop/ is a whole example. Such a play.ts is, in short:
//
//      const screens = makeScreens({ title: 'RARE<br>GAME', tips: {…}, colors: { a: '#ffd447' } });
//      …                                          // what else the title says
//      const stage = await makeRenderer({ bloom: [0.35, 0.45, 1], shadows: true, clear: '#9fd8ff' });
//      const scene = new Scene();
//      const camera = new PerspectiveCamera(50, 1, 0.1, 500);
//      …                                          // lights, models
//      const sparks = makeParticles(scene);
//      stage.build(scene, camera);
//      const [input, sound, store] = [makeInput(), makeSound(), gameStore('<id>')];
//      input.on((key, kind) => {
//        if (screens.titleShown || screens.overShown) { if (kind === 'down') screens.menuKey(key); }
//        else …                                   // a press; what is steered reads input.held in each frame
//      });
//      screens.$('play').addEventListener('click', start);
//      startLoop((dt) => { …; sparks.update(dt); stage.render(dt); });
//      openHook('__game', { state: () => state, score: …, quality: () => stage.quality }, { start });
//
// The title stands and answers the arrows before `makeRenderer` goes on, and what is pressed on it waits for the first
// picture (opening.ts). So all that it says and offers is written before, and stays.
//
// The games screen closes the page with Escape while `state` is "title", and shows the kept value `best` as the record.
// `hideScreens` when play begins, `gameOver` at its end, `showTitle` to go back. A screen of the game's own is another
// `<div class="screen hide">`; `focusables` gives it the arrows. Its looks are in screens.css; a game adds its own style
// sheet by importing it. `write` sets texts that change in every frame. `makeCalendar` is the calendar of daily puzzles.
//
// How it looks and how fast it is:
//   - Light does most of it: a DirectionalLight with shadows and a HemisphereLight; colours brighter than white bloom.
//     Colours reach the screen as they are named. MeshStandardMaterial is the material for nearly all;
//     `lightMetal` gives polished metal something to mirror.
//   - Few large draws: `join` makes one shape of a figure's parts, each with its colour (`vertexColors`); `makeCrowd`
//     draws hundreds of one shape at one go and leaves out those that nobody sees. Make shapes and materials once, and
//     nothing at all in a frame.
//   - Without a graphics card the same materials are lit more simply (corners.ts) and the picture is coarser. There
//     triangles count: `detail(24)` gives a round shape fewer segments, and `FRUGAL` is true. Some 10,000 in view are
//     fine; `stage.renderer.info.render` tells. Large transparent shapes cost the most.
//   - The first minute decides: fill the whole width of a large screen, also behind the title.
//
// To look at it, beside the commands in ../kit/kit.ts: "#full" behind the page's address shows the picture of a machine
// with a graphics card on any other. It takes seconds for each frame there, so let little time pass:
//      node scripts/gamepictures.js <id> '#full' 0.03 Enter 0.03
export { type Book, MONTHS, prettyDay, today } from '../base/days.ts';
export { clamp, lerp, modulo } from '../base/numbers.ts';
export { type DailyCalendar, makeCalendar } from './calendar.ts';
export { type Crowd, makeCrowd } from './crowd.ts';
export { detail, FRUGAL, TOUCH, TV } from './device.ts';
export { attachStick, type Input3D, type Key3D, makeInput, touchButton } from './input.ts';
export { startLoop } from './loop.ts';
export { lightMetal } from './metal.ts';
export { makeParticles, type ParticlePool, softDot } from './particles.ts';
export { makeRenderer, type Renderer3D } from './renderer.ts';
export { makeScreens, type Screens } from './screens.ts';
export { colours, join, type Part, paintTexture, tint } from './shapes.ts';
export { type Sky, skyDome, sunPicture } from './sky.ts';
export { makeSound, type Sound3D } from './sounds.ts';
export { dailyBook, type GameStore, gameStore, sendRecord } from './store.ts';

/** A number from low to high, by chance. */
export const between = (low: number, high: number): number => low + Math.random() * (high - low);

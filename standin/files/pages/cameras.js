// The live page of a camera maker: it streams the cameras that are ticked in its picker.
const CAMERAS = [
  ['Front door', 'lane'],
  ['Garden', 'meadow'],
  ['Kitchen', 'kitchen'],
  ['Lake house', 'lake'],
];

const token = /^#token=(.+)/.exec(location.hash)?.[1];
if (token) {
  // As long as this window is open, and no longer.
  sessionStorage.setItem('token', token);
  history.replaceState(null, '', '/live');
}
if (!sessionStorage.getItem('token')) location.replace('/');

/** "one" in the address of the account stands for a single camera. */
const cameras = sessionStorage.getItem('token')?.startsWith('one') ? CAMERAS.slice(0, 1) : CAMERAS;
let shown = cameras.map(([name]) => name);

const make = (/** @type {string} */ tag, /** @type {string} */ className, text = '') =>
  Object.assign(document.createElement(tag), { className, textContent: text });

/** The last camera connects only when it is asked to once more. */
const isWell = new Set(cameras.slice(0, 3).map(([name]) => name));

/** @param {string[]} camera */
function drawCamera([name = '', scene]) {
  const box = make('div', 'camera');
  const video = Object.assign(document.createElement('video'), { muted: true, loop: true, autoplay: true });
  const connect = () => {
    isWell.add(name);
    video.src = `https://streams.standin.test/live/${scene}/camera/600.mp4`;
    box.querySelector('.state')?.remove();
  };
  box.append(video, make('span', '', 'LIVE'), make('span', 'time', new Date().toISOString().slice(11, 16)));
  box.append(make('span', '', name));
  if (isWell.has(name)) connect();
  else {
    const state = make('span', 'state', 'Connecting...');
    const retry = make('button', '', 'Retry');
    retry.onclick = connect;
    state.append(retry);
    box.append(state);
  }
  return box;
}

function openPicker() {
  const root = make('div', 'MuiPopover-root');
  const paper = make('ul', 'MuiPopover-paper');
  const backdrop = make('div', 'MuiBackdrop-invisible');
  const close = () => root.remove();
  backdrop.onclick = close;
  root.onkeydown = (event) => event.key === 'Escape' && close();
  const ticked = new Set(shown);
  for (const [name = ''] of cameras) {
    const item = make('li', '');
    const box = Object.assign(document.createElement('input'), {
      type: 'checkbox',
      checked: ticked.has(name),
    });
    item.append(box, name);
    item.onclick = () => {
      // One camera stays ticked.
      if (ticked.has(name) && ticked.size === 1) return;
      if (!ticked.delete(name)) ticked.add(name);
      box.checked = ticked.has(name);
    };
    paper.append(item);
  }
  const apply = make('button', '', 'Apply');
  apply.onclick = () => {
    shown = cameras.map(([name]) => name).filter((name) => ticked.has(name));
    close();
    draw();
  };
  paper.append(apply);
  root.append(backdrop, paper);
  document.body.append(root);
}

function draw() {
  const opener = make('div', 'opener', `${shown.length} cameras · Live`);
  opener.onclick = openPicker;
  const row = make('div', 'row');
  row.append(...cameras.filter(([name = '']) => shown.includes(name)).map(drawCamera));
  document.querySelector('main')?.replaceChildren(...(cameras.length > 1 ? [opener] : []), row);
}

// Its cameras take a while to load.
setTimeout(draw, 800);

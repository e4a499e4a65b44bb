// The pages that play the video service's films without letting the viewer leave them: an own station's day, one
// video, a run of videos, a film. What a page has to tell, it tells by an address that no browser can open.

const asked = new URLSearchParams(location.search);
const page = location.pathname.replace(/^.*\/|\.html$/g, '');
const video = /** @type {HTMLVideoElement} */ (document.querySelector('video'));

/** @typedef {{ id: string, offset?: number, title?: string }} Shown */

const LINGER_MS = 6000;

/** @param {'done' | 'fallback'} signal */
const tell = (signal) => {
  location.href = `orbvue://${signal}`;
};

/** Shows a text over the picture for a while. @param {string} id @param {string} [text] */
function mention(id, text = '') {
  const element = /** @type {HTMLElement} */ (document.getElementById(id));
  element.textContent = text;
  element.classList.toggle('on', Boolean(text));
  setTimeout(() => element.textContent === text && element.classList.remove('on'), LINGER_MS);
}

let station = page === 'bollywood' ? 'hits' : (asked.get('c') ?? '');

/** @returns {Promise<Shown>} */
async function stationNow() {
  const answer = await fetch(`/channel/on/${encodeURIComponent(station)}.json`);
  if (!answer.ok) throw new Error(`${station} has no day`);
  return answer.json();
}

/** The run's video at this moment; none when the run is over. @returns {Shown | undefined} */
function runNow() {
  if (Date.now() >= Number(asked.get('until'))) return undefined;
  const ids = (asked.get('ids') ?? '').split(',');
  let offset = (Date.now() - Number(asked.get('at'))) / 1000;
  for (const [index, secs] of (asked.get('secs') ?? '').split(',').entries()) {
    // One without a length is live.
    if (!Number(secs)) return { id: ids[index] ?? '' };
    if (offset < Number(secs)) return { id: ids[index] ?? '', offset };
    offset -= Number(secs);
  }
  return undefined;
}

let isOver = false;

/** What each page shows next; none when it has shown all. @type {Record<string, () => Shown | undefined | Promise<Shown>>} */
const NEXT = {
  ytc: stationNow,
  bollywood: stationNow,
  block: runNow,
  yt: () => ({ id: asked.get('v') ?? '', title: asked.get('name') ?? '' }),
  film: () => (isOver ? undefined : { id: asked.get('v') ?? '', title: asked.get('t') ?? '' }),
};

async function showNext() {
  try {
    const shown = await NEXT[page]?.();
    if (!shown) {
      tell('done');
      return;
    }
    video.src = `/channel/video/${shown.id}.mp4#t=${shown.offset ?? 0}`;
    mention('title', shown.title);
  } catch {
    tell('fallback');
  }
}

/** Called by whoever shows the page: another station in the same place. */
Object.assign(window, {
  /** @param {string} id @param {string} number */
  switchTo(id, number) {
    station = id;
    mention('number', number);
    void showNext();
    return true;
  },
});

function showCard() {
  const card = /** @type {HTMLElement} */ (document.getElementById('card'));
  const logo = asked.get('logo');
  if (logo) card.append(Object.assign(new Image(), { src: logo, alt: '' }));
  card.append(asked.get('cardname') ?? '');
  card.classList.add('on');
  video.addEventListener('playing', () => card.classList.remove('on'));
}

video.muted = asked.get('mute') === '1';
video.addEventListener('ended', () => {
  isOver = true;
  void showNext();
});
video.addEventListener('error', () => {
  if (page === 'yt') document.body.textContent = "This video can't play here.";
  else tell('fallback');
});
if (page === 'film') {
  const STEP = 10;
  addEventListener('keydown', ({ key }) => {
    if (key === 'Enter') void (video.paused ? video.play() : video.pause());
    if (key === 'ArrowLeft') video.currentTime -= STEP;
    if (key === 'ArrowRight') video.currentTime += STEP;
  });
}
if (asked.get('card') === '1') showCard();
mention('number', asked.get('num') ?? '');
void showNext();

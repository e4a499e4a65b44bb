// What the cloud project holds when the stand-in starts: fields by document path.
import { PICTURES, streamOf } from './tv/channels.ts';
import { newsSchedule } from './tv/own.ts';

type Fields = Readonly<Record<string, unknown>>;

const sponsor = (id: string, name: string, line: string, more: Fields = {}): [string, Fields] => [
  `sponsors/${id}`,
  {
    name,
    line,
    contact: '',
    start: '',
    end: '',
    active: true,
    image: `${PICTURES}/sponsors/${id}.jpg`,
    video: '',
    website: '',
    popup: '',
    ...more,
  },
];

export const DOCUMENTS: Readonly<Record<string, Fields>> = {
  // A station whose owner has saved its schedule; the others play their ready-made ones.
  'channel/news': { data: JSON.stringify(newsSchedule()) },
  // Saved once and emptied since.
  'channel/travel': { data: '' },
  // Switched off by its owner.
  'channel/trailerspa': { data: JSON.stringify({ ...newsSchedule(), active: false }) },
  ...Object.fromEntries([
    sponsor('chai', 'Chai Junction', 'Doodh patti and hot paratha until two in the morning', {
      website: 'https://chai.business.standin.test',
      popup: 'video',
      video: streamOf('kitchen', 'Chai Junction', '30.mp4'),
      videoSecs: 30,
    }),
    sponsor('lakes', 'Five Rivers Travel', 'The high lakes in nine days', {
      contact: 'business.standin.test',
    }),
    sponsor('bangles', 'Noor Bangles', 'Glass bangles, made to your colour', { contact: '555 0134' }),
    sponsor('school', 'Maple Driving School', 'Pass the first time', { end: '2020-12-31' }),
  ]),
  // No sponsor, but the text of an advertising line that other apps show.
  'sponsors/_ticker': { text: 'Advertise here' },
};

// The cameras over Toronto's two expressways, down the one and along the other.
import { CONFIG } from '../../../config.ts';
import type { Camera } from './highway.ts';

/** The places by the cameras' numbers. */
const ROADS: Readonly<Record<string, Readonly<Record<number, string>>>> = {
  DVP: {
    9100: 'Eastern Ave',
    9101: 'Dundas St E',
    9102: 'Prince Edward Viaduct',
    9103: 'Prince Edward Viaduct',
    9104: 'Leaside Bridge',
    9105: 'Leaside Bridge',
    9106: 'Don Mills Rd',
    9108: 'Spanbridge Rd',
    9109: 'Spanbridge Rd',
    9110: 'St Dennis Dr',
    9111: 'Eglinton Ave E',
    9113: 'Concorde Gate',
    9114: 'Lawrence Ave E',
    9115: 'Brookbanks Dr',
    9116: 'York Mills E Dvp N Ramp',
  },
  Gardiner: {
    9201: 'Parliament St',
    9202: 'Lower Jarvis St',
    9205: 'Spadina Ave',
    9206: 'Bathurst St',
    9207: 'Strachan Ave',
    9208: 'Dufferin St',
    9209: 'Net Dr',
    9210: 'Parkside Dr',
    9211: 'Ellis Ave',
    9214: 'Park Lawn Rd',
    9215: 'Park Lawn Rd',
    9216: 'Royal York Rd',
    9219: 'Wickman Rd',
    9221: 'DVP',
    9300: 'DVP',
    9303: 'Yonge St',
    9304: 'Bay St',
    9307: 'Spadina Ave',
    9325: 'Cherry St',
  },
};

/**
 * Keys that are whole numbers are listed in ascending order, however they are written above, so
 * the numbers set the order in which the cameras take turns on each road. Number 9100 gives the
 * picture "loc9100.jpg" and the label "DVP at Eastern Ave". Two cameras at one place, such as 9102
 * and 9103, share a label and differ only in the picture.
 */
export const TRAFFIC_CAMERAS: readonly Camera[] = Object.entries(ROADS).flatMap(([road, places]) =>
  Object.entries(places).map(([number, place]) => ({
    picture: `${CONFIG.torontoCameras}/transportation/tmc/rescucameraimages/CameraImages/loc${number}.jpg`,
    label: `${road} at ${place}`,
    credit: 'City of Toronto',
  })),
);

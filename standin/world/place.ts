// Where the viewer's internet address is: Toronto.
import type { Service } from '../server.ts';

export const place: Service = ({ service, path }) => {
  if (service !== 'place' || path !== '/v1/ip/geo.json') return undefined;
  const body = {
    latitude: '43.6547',
    longitude: '-79.3623',
    city: 'Toronto',
    region: 'Ontario',
    country: 'Canada',
    country_code: 'CA',
  };
  return { body };
};

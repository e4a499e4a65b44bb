// The libraries for streams, a file of their own in the program.
import Hls from 'hls.js/dist/hls.min.mjs';
import HLS_WORKER from 'hls.js/dist/hls.worker.js' with { type: 'text' };
import mpegts from 'mpegts.js';

mpegts.LoggingControl.enableAll = false;

export const workerPath = URL.createObjectURL(new Blob([HLS_WORKER], { type: 'text/javascript' }));
export { Hls, mpegts };

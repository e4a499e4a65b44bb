// The stream libraries' ready-made small files, which carry no types of their own.

declare module 'hls.js/dist/hls.min.mjs' {
  export { default } from 'hls.js';
}

declare module 'hls.js/dist/hls.worker.js' {
  const code: string;
  export default code;
}

// Font files that the build puts into a script as bytes.
declare module '*.woff2' {
  const bytes: Uint8Array<ArrayBuffer>;
  export default bytes;
}
declare module '*.otf' {
  const bytes: Uint8Array<ArrayBuffer>;
  export default bytes;
}

// A style sheet that a page's script imports comes out beside it.
declare module '*.css';

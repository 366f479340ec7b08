declare module '*.png' {
  /** The number under which the bundler registered the picture. */
  const picture: number;
  export default picture;
}

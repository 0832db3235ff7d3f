import 'react';

/** Lets a `style` set custom properties. */
declare module 'react' {
  interface CSSProperties {
    [name: `--${string}`]: string | number;
  }
}

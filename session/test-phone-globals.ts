/*
 * What tells Node.js from a phone to the sign-in SDK; to be imported before it. The channel would
 * also keep the test run from ending, and in a browser that it takes for an automated one the SDK
 * keeps failed requests to itself.
 */
Reflect.deleteProperty(globalThis, 'BroadcastChannel');
Object.defineProperty(globalThis, 'navigator', { value: { product: 'ReactNative' } });

export {};

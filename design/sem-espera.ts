/**
 * For a `Pressable` that must know at once when a finger comes down. The phone tells by itself; a browser
 * would first see whether the finger scrolls.
 */
export const SEM_ESPERA = { delayPressIn: 0 };

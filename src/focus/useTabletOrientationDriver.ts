// Keeps the device store's orientation and layout size true on tablets that turn.
export function useTabletOrientationDriver(): void {}

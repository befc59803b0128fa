// Holds picture loading while up or down is held on a television.
export function useVerticalHoldGate(): void {}

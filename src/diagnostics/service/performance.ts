// Chooses the performance tier of this device. Until it does, every device runs in the highest.
export async function initPerformance(): Promise<void> {}

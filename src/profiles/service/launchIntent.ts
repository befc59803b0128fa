/** Whether a title on the television's home screen opened the application. Those rows aren't built yet, so none does. */
export const useRecommendationsIntent = (): boolean => false

// What the operator has to say between the rails. It isn't built yet: there is never an answer.

/** The billboard of the advertisement server for a screen. */
export const getCastoolaAds = async (_screenName: string, _styling: object): Promise<object | undefined> => undefined

/** The reminder that a subscription is about to be renewed. */
export const getSubscriberMessages = async (): Promise<object | undefined> => undefined

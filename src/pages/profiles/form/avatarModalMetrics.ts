export function getAvatarModalMetrics(width: number, height: number, isPhone: boolean) {
  return isPhone
    ? {
        cardWidth: width * 0.9,
        cardHeight: height / 2,
        listHeight: height * 0.4,
        avatarSize: Math.round(width * 0.2),
        columns: 3,
      }
    : {
        cardWidth: width * 0.7,
        cardHeight: height * 0.7,
        listHeight: height * 0.6,
        avatarSize: Math.round(width * 0.12),
        columns: 5,
      }
}

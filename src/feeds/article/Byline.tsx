type Props = { author: string | undefined; date: string | undefined; accentColor: string }

/** Who wrote an article, and when. */
export const Byline = ({ author, date, accentColor }: Props) => (
  <>
    {author && <span style={{ color: accentColor }}>{author}</span>}
    {author && ' | '}
    {date}
  </>
)

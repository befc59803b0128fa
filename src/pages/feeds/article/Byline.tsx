type Props = { author: string | undefined; date: string | undefined; accentColor: string }

export const Byline = ({ author, date, accentColor }: Props) => (
  <>
    {author && <span style={{ color: accentColor }}>{author}</span>}
    {author && ' | '}
    {date}
  </>
)

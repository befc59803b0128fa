/**
 * Submits a form, whose response replaces this page. Returns false without sending anything if the address isn't a web
 * page's.
 */
export function submitForm(address: string, fields: Record<string, string>): boolean {
  if (!/^https?:\/\//i.test(address)) return false
  const form = document.createElement('form')
  form.id = 'redirectForm'
  form.method = 'post'
  form.action = address
  form.hidden = true
  for (const [name, value] of Object.entries(fields)) {
    form.append(Object.assign(document.createElement('input'), { type: 'hidden', id: name, name, value }))
  }
  document.body.append(form)
  form.submit()
  form.remove()
  return true
}

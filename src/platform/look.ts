import { settings } from '@/config/settings'

/** A city's own colours take the place of those in `styles/variables.css`; in care mode lines are as dark as text. */
if (settings.colours) {
  const colours = Object.entries(settings.colours).map(([name, colour]) => `--${name}: ${colour};`)
  const style = document.createElement('style')
  style.textContent = `:root:root:root { ${colours.join(' ')} } :root:root:root.care { --theme: var(--theme-deep); }`
  document.head.append(style)
  document.querySelector('meta[name="theme-color"]')?.setAttribute('content', settings.colours['theme-fill'])
}

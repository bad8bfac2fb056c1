import { afterEach } from 'vitest'

afterEach(() => {
  // Tests of the server run without a page.
  if (typeof document === 'undefined') return
  document.body.innerHTML = ''
  localStorage.clear()
})

/*
 * Writes each Picture to a file below `folder`, with the extension choosing the format. An .svg is
 * saved as text; the others are drawn by one Chromium page, reused picture after picture, and
 * stored from its screenshot. It needs pquant's command `pngquant` for PNGs.
 */
import { execFileSync } from 'node:child_process'
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { chromium } from '@playwright/test'
import sharp from 'sharp'
import { chromiumPath } from '../../tests/support/browser.ts'
import type { Picture } from './draw.ts'

/** PNGs keep 256 colours (pngquant), which flat drawings do not miss. */
const smaller = (png: Buffer) => execFileSync('pngquant', ['--quality=70-96', '--speed=1', '-'], { input: png })

export async function render(pictures: Picture[], folder: string) {
  const browser = await chromium.launch({ executablePath: chromiumPath() })
  const page = await browser.newPage()
  for (const { file, width, height, drawing } of pictures) {
    const path = `${folder}/${file}`
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${drawing}</svg>`
    mkdirSync(dirname(path), { recursive: true })
    if (file.endsWith('.svg')) {
      writeFileSync(path, svg)
      continue
    }
    await page.setViewportSize({ width, height })
    // The body's default margin would shift the drawing and crop it at the right and bottom, since
    // the viewport is exactly as large as the picture.
    await page.setContent(`<body style="margin: 0; line-height: 0">${svg}`)
    // Only the PNG branch omits the page's white background; JPEG has no transparency to keep.
    if (file.endsWith('.jpg')) await page.screenshot({ path, type: 'jpeg', quality: 82 })
    else if (file.endsWith('.webp'))
      await sharp(await page.screenshot())
        .webp({ quality: 80 })
        .toFile(path)
    else writeFileSync(path, smaller(await page.screenshot({ omitBackground: true })))
  }
  await browser.close()
}

import type { Component } from 'vue'

/** The pages that the app does not start with, by their files. */
export const furtherPages = import.meta.glob<{ default: Component }>([
  '/src/views/**/*.vue',
  '/src/components/{chooseLocation,online-preview}/*.vue',
  '/src/components/uni-ui/uni-map/**/*.vue',
  '/src/components/uni-ui/uni-select/user/*.vue',
  '!/src/**/parts/**',
])

import type { Component } from 'vue'

const files = import.meta.glob<Component>(['/src/components/**/{v[A-Z]*,pickerVillage}.vue', '!/src/**/parts/**'], {
  import: 'default',
  eager: true,
})

/** What a row of a form may name as its control. */
export const controls = new Map(
  Object.entries(files).map(([file, control]) => [file.slice(file.lastIndexOf('/') + 1, -4), control]),
)

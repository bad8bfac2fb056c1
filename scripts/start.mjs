import { installPackages, run } from './install.mjs'

// npm start: the app and its stand-in server on http://localhost:8080 (PORT changes it). What is entered stays in
// data/; with "npm start -- --fresh" the city begins anew.
installPackages()
run('npm run --silent build')
process.env.VELMORA_DATA ??= 'data/velmora.sqlite'
await import('../dist/server/main.js')

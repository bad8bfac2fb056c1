import { installPackages, run } from './install.mjs'

// npm start: the app and its stand-in server on http://localhost:8080 (PORT changes it).
installPackages()
run('npm run --silent build')
await import('../dist/server/main.js')

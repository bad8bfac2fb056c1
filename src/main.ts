import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { publishMembers } from './core/members'
import { startUp } from './core/startUp'
import { startPages } from './platform/pages'
import './styles/index.css'

const app = createApp(App).use(createPinia())
publishMembers(app)
startUp()
startPages()
app.mount('#app')

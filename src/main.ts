import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { startUp } from './core/startUp'
import { startPages } from './platform/pages'
import './styles/index.css'

const app = createApp(App).use(createPinia())
startUp()
startPages()
app.mount('#app')

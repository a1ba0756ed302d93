// What comes later wins: the styles of all that is imported below.
import './styles/tokens.css'
import './styles/base.css'
import loaders from 'virtual:firstPage'
import { createPinia } from 'pinia'
import App from './App.vue'
import PageState from './components/frame/PageState/index.vue'
import PlainPage from './components/frame/PlainPage/index.vue'
import { pageTable } from './pageTable'
import { createApp } from './platform/drawn'
import { foreground, startPages } from './platform/pages'
import { loginTurn } from './session'
import { takeTurn, useSubsystems } from './start'
import subsystems from './subsystems'

const app = createApp(App).use(createPinia())
// Without this, a page that fails while the app is developed takes all others with it.
app.config.errorHandler = (failure) => console.error(failure)
const others = async () => (await import('virtual:pages')).default
startPages(pageTable, { loaders, others, missing: PlainPage, waiting: PageState })
const place = document.querySelector('#app')!
place.replaceChildren()
app.mount(place)

useSubsystems(subsystems)
foreground.on((front) => void takeTurn(front ? 'front' : 'background'))
loginTurn.on((turn) => void takeTurn(turn))
void takeTurn('start')
void takeTurn('front')

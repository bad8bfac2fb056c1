/** What the stand-in server and the app agree on. Another server has its own, set in `settings.js`. */

/** OAuth client id and secret as Base64 text. */
export const clientCredentials = 'dmVsOm1vcmE='

/** The key of the password field, 16 characters. */
export const passwordKey = 'velmora-Field#27'

/** Every sample account has this password. */
export const samplePassword = 'Velmora2027'

/** No message leaves the stand-in server: this is every code it "sends" to a phone. */
export const sampleSmsCode = '2468'

/** What the settings of a staff terminal hold as `placeServer` to read place codes here. */
export const placeServer = {
  url: '/place',
  accounts: ['csm1', 'csm2', 'csm3', 'csm4', 'csm5'],
  password: 'Place#27',
}

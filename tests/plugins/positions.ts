import type { StandInPhone } from '../standInPhone'
import type { Plugin } from '.'
import { PluginError } from './answers'

const allowed = (_: unknown, { permissions: { location = 'granted' } }: StandInPhone) => ({
  location,
  coarseLocation: location,
})

/** A position as the plugin brings it. */
const fix = (latitude: number, longitude: number) => ({
  timestamp: Date.now(),
  coords: { latitude, longitude, accuracy: 15, altitude: 0, altitudeAccuracy: 0, heading: null, speed: 0 },
})

/** What it reports when no satellite was heard in time. */
export const unheard = () => {
  throw new PluginError('Could not obtain location in time. Try with a higher timeout.', 'OS-PLUG-GLOC-0010')
}

export const Geolocation: Plugin = {
  checkPermissions: allowed,
  requestPermissions: allowed,
  /** Asks for the permission itself. */
  getCurrentPosition: (_, phone) => {
    if (phone.permissions.location === 'denied')
      throw new PluginError('Location permission request was denied.', 'OS-PLUG-GLOC-0003')
    return fix(31.2306, 121.4739)
  },
}

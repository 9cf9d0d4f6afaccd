import { control, GridLayer, Map as TileMap, SVG, TileLayer } from 'leaflet'
import 'leaflet/dist/leaflet.css'
import { settings } from '@/app/settings'
import type { Point } from '../points'
import { toMap } from './datum'

/** What shows where there are no tiles: a drawn net that moves and scales with the points. */
class PlainGround extends GridLayer {
  protected override createTile(): HTMLElement {
    const tile = document.createElement('div')
    tile.className = 'plain-ground'
    return tile
  }
}

/** A map to place things on with `toMap`; end it with `remove`. */
export function drawMap(element: HTMLElement, centre: Point, zoom = 16): TileMap {
  const map = new TileMap(element, {
    zoomControl: false,
    attributionControl: false,
    // `MapView` tells it, as it also grows and shrinks without the window.
    trackResize: false,
    minZoom: 3,
    maxZoom: 19,
    // Half steps let what a map must hold fill more of it.
    zoomSnap: 0.5,
    // Lines and circles are drawn beyond the edge, so that they don't end there while the map is dragged.
    renderer: new SVG({ padding: 1 }),
  })
  map.addLayer(new PlainGround())
  if (settings.mapTiles) map.addLayer(new TileLayer(settings.mapTiles, { maxZoom: 19 }))
  control.scale({ imperial: false, position: 'topleft' }).addTo(map)
  if (settings.mapSource) control.attribution({ prefix: false }).addAttribution(settings.mapSource).addTo(map)
  return map.setView(toMap(centre), zoom)
}

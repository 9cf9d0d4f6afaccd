import type { LeafletEventHandlerFn, Map as TileMap } from 'leaflet'
import { inject, type InjectionKey, onBeforeUnmount, type ShallowRef } from 'vue'

export const mapKey: InjectionKey<ShallowRef<TileMap | undefined>> = Symbol('map')

/** The map that a control is placed on, for what stands in the slot of a `MapView`. */
export function useMap(): TileMap {
  const map = inject(mapKey)?.value
  if (!map) throw new Error('this control stands in the slot of a MapView')
  return map
}

/** Listens to the map as long as the control stands. */
export function onMap(map: TileMap, event: string, handler: (event: never) => void): void {
  map.on(event, handler as LeafletEventHandlerFn)
  onBeforeUnmount(() => map.off(event, handler as LeafletEventHandlerFn))
}

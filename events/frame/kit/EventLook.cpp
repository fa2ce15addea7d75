/*
 * Chooses an event's picture and colour, the handler's own before those of its kind.
 */
#include "events/frame/kit/EventLook.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "events/frame/LiveEvent.h"

DESCRIBE(EventLook, Component) {
  FIELDS(picture, grounds);
}

void EventLook::Show(WGEventHandler& handler) {
  const EventKind* const known = EventKinds::Find(handler.EventType());
  // An unknown type gets a default EventKind, so the fallbacks below need no null check.
  const EventKind kind = known ? *known : EventKind();
  if (picture) {
    const SpriteRef own = handler.GetEventIcon();
    picture->SetSprite(own ? own : Sprites::Get(kind.picture));
  }
  const std::string own = handler.GetEventColor();
  // A colour that FromText cannot read leaves the grounds as they were.
  if (Color color; FromText(own.empty() ? kind.color : own, color))
    for (Graphic* const ground : grounds) ground->SetColor(color);
}

#include "net/tracking/TrackedEvent.h"

std::string ToText(const TrackedEvent& event) {
  // A blank after each text, so that lines break there.
  const std::string properties = Replace(event.properties.Write(), "\",", "\", ");
  return Format("{0}) {1} with: {2}", event.index, event.eventName, properties);
}

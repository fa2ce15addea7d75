/*
 * Looks up declared event types; an empty name finds none.
 */
#include "events/frame/LiveEvent.h"

const EventKind* EventKinds::Find(std::string_view type) {
  return type.empty() ? nullptr : Registered().Find(type);
}

std::vector<EventKind> EventKinds::All() {
  return Registered().All();
}

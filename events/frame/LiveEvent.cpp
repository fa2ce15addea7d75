#include "events/frame/LiveEvent.h"

Plugs<EventKind>& EventKinds::Registered() {
  static auto& kinds = *new Plugs<EventKind>("type of event");
  return kinds;
}

const EventKind* EventKinds::Find(std::string_view type) {
  return type.empty() ? nullptr : Registered().Find(type);
}

std::vector<EventKind> EventKinds::All() {
  return Registered().All();
}

/*
 * Makes the one set of hooks at first use and returns it.
 */
#include "events/points/PointEventHooks.h"

PointEventHooks& PointEventHooks::Get() {
  static PointEventHooks hooks;
  return hooks;
}

/*
 * Turns an exception caught by a Guard into one log line that names the scene object concerned.
 */
#include "engine/scene/Callback.h"

#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"

static std::string WhereIs(const Object* owner) {
  if (const auto* component = dynamic_cast<const Component*>(owner)) owner = component->object();
  const auto* object = dynamic_cast<const SceneObject*>(owner);
  return object ? object->Path() : "a callback";
}

void Guard::Report(const Object* owner) noexcept {
  std::string what = "something that is no std::exception";
  try {
    // Rethrows what the calling catch block still holds, so this works only from inside a handler.
    throw;
  } catch (const std::exception& e) {
    what = e.what();
  } catch (...) {
  }
  Log::Error("Exception in ", WhereIs(owner), ": ", what);
}

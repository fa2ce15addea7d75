/*
 * The first object with a given path survives its scene; while it lives, a later one with that
 * path destroys its target.
 */
#include "app/scenes/PersistentPropnode.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

#include <set>

static std::set<std::string>& persistentObjects = PerWorld();

DESCRIBE(PersistentPropnode, Component) {
  FIELDS(makeRootPersistent);
}

void PersistentPropnode::OnCreated() {
  SceneObject* target = object();
  while (makeRootPersistent && target->parent()) target = target->parent();

  // Taken before the renaming below, or a fresh copy would never come to the same path.
  const std::string path = object()->Path();
  if (!persistentObjects.insert(path).second) return target->Destroy();
  superName = path;
  target->SetName(target->name() + " (Persistent)");
  target->Survive();
}

void PersistentPropnode::OnDestroyed() {
  if (!superName.empty()) persistentObjects.erase(superName);
}

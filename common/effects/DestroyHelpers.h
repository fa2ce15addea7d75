#pragma once
// Components that end objects.

#include "engine/scene/Component.h"

struct Contact;

// Nothing uses this yet. Whatever enters the trigger on its object is destroyed: the edge of a
// world.
class DestroyByBoundary : public Component {
 public:
  void OnStart() override;

 private:
  void OnTouched(const Contact& contact);
};

// Nothing uses this yet. Deactivated is gone for good.
class DestroyOnDisable : public Component {
 public:
  void OnDisabled() override;
};

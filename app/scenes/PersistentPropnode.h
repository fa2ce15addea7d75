#pragma once
// Nothing uses this yet. Lets its object outlive its scene, once: when the scene is loaded again,
// the second copy goes.

#include "engine/scene/Component.h"

#include <string>

class PersistentPropnode : public Component {
 public:
  bool makeRootPersistent = false;  // with everything around it, not only its own object

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  std::string superName;  // the path by which a second copy is known; empty for that copy itself
};

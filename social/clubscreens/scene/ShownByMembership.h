#pragma once
// Shows one thing to a member of a club, and another to everybody else.

#include "engine/scene/Component.h"

namespace KVQ::Social::Leagues {

class ShownByMembership : public Component {
 public:
  Ref<SceneObject> member, other;

  void Refresh();
  void OnEnabled() override;
};

}  // namespace KVQ::Social::Leagues

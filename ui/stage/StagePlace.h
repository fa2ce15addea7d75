#pragma once
// A place of lobby or level with room for a few entries: a rail, the dock, the banner. It keeps
// them up to date and decides which of them show, the first ones first; nothing shrinks to make
// room. A child that is no StageEntry takes a place while it is active.

#include "engine/scene/Component.h"

#include <vector>

class StageEntry;

class StagePlace : public Component {
 public:
  int room = 1;               // for so many
  Ref<SceneObject> ground;    // optional: there only while something stands on it
  Ref<SceneObject> givesWay;  // optional: fills its parent, but ends above what stands here

  // Happens by itself a few times a second.
  void Refresh();
  // Those that would show if there were room.
  const std::vector<Ref<StageEntry>>& overflow() const { return overflow_; }

  void OnStart() override;

 protected:
  int startOrder() const override { return -10; }  // before anything measures its own room

 private:
  std::vector<Ref<StageEntry>> overflow_;
};

/*
 * Combines fades and input blocking on the way down the tree, while TakesInput climbs from an
 * object to the root.
 */
#include "engine/ui/FadeGroup.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

const bool FadeGroup::described_ = [] {
  Describe<FadeGroup>("FadeGroup")
      .Field("alpha", &FadeGroup::alpha_)
      .Field("takesInput", &FadeGroup::takesInput_)
      .Field("blocksInput", &FadeGroup::blocksInput_)
      .Field("alone", &FadeGroup::alone_);
  return true;
}();

void FadeGroup::Apply(DrawState& state) const {
  // Drops what was inherited before its own values apply: 0.5 above and 0.8 here give 0.8, not
  // 0.4.
  if (alone_) {
    state.alpha = 1;
    state.blocksInput = true;
  }
  state.alpha *= std::clamp(alpha_, 0.f, 1.f);
  state.blocksInput &= blocksInput_;
}

bool FadeGroup::TakesInput(const SceneObject* object) {
  for (; object; object = object->parent()) {
    const FadeGroup* group = object->Get<FadeGroup>();
    if (!group || !group->running()) continue;
    // Comes before alone_, so a lone group can still refuse.
    if (!group->takesInput_) return false;
    if (group->alone_) return true;
  }
  return true;
}

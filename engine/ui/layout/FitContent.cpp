/*
 * Sets the object's size to what Layout::Wanted reports, on the chosen axes only. It compares with
 * its own last request, not with the present size, so a size set by others stays until the wish
 * changes.
 */
#include "engine/ui/layout/FitContent.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

const bool FitContent::described_ = [] {
  Describe<FitContent>("FitContent")
      .Field("fitWidth", &FitContent::fitWidth_)
      .Field("fitHeight", &FitContent::fitHeight_);
  return true;
}();

bool FitContent::Arrange() {
  const Vec2 now = object()->size();
  const std::optional<Vec2> wanted = Wanted(object(), fitWidth_ ? 0 : now.x);
  if (!wanted) return false;
  // -1 marks an axis that is not fitted, so changes in its wish cause no work.
  const Vec2 fitted{fitWidth_ ? wanted->x : -1, fitHeight_ ? wanted->y : -1};
  if (fitted == given_) return false;
  given_ = fitted;
  object()->SetSize({fitWidth_ ? wanted->x : now.x, fitHeight_ ? wanted->y : now.y});
  return true;
}

/*
 * Turns a chapter into JSON text with short keys and back. The reading and writing functions come
 * in pairs that must use the same keys, or a field would be lost on the way.
 */
#include "games/blocks/levelfile/ChapterRef.h"

#include "games/blocks/levelfile/LevelJson.h"

namespace Tessarock {

using namespace LevelJson;

static GoalRef ReadGoalRef(const Json& json) {
  return {Enum<Goal::GoalType>(json["g"]), json["v"].Int()};
}

static Json WriteGoalRef(const GoalRef& goal) {
  // The type is written as its number: 25 blocks to remove become g 3 and v 25. Reordering
  // GoalType would change what saved chapters mean.
  return Json().Set("g", int(goal.goalType)).Set("v", goal.targetValue);
}

static LevelRef ReadLevel(const Json& json) {
  return {.levelId = json["lid"].Int(),
          .goals = List(json["goals"], ReadGoalRef),
          .layoutId = json["nlyid"].Int(),
          .dotLayoutId = json["jlyid"].Int(),
          .stoneLayoutId = json["slyid"].Int(),
          .loopLayoutId = json["llyid"].Int(),
          .colorsToRemove = json["colrm"].Int(),
          .additionalMechanics = List(json["additionalMechanics"], ReadMechanic)};
}

static Json WriteLevel(const LevelRef& level) {
  return Json()
      .Set("lid", level.levelId)
      .Set("goals", ArrayOrNull(level.goals, WriteGoalRef))
      .Set("nlyid", level.layoutId)
      .Set("jlyid", level.dotLayoutId)
      .Set("slyid", level.stoneLayoutId)
      .Set("llyid", level.loopLayoutId)
      .Set("colrm", level.colorsToRemove)
      .Set("additionalMechanics", ArrayOrNull(level.additionalMechanics, WriteMechanic));
}

std::optional<ChapterRef> ChapterRef::Parse(std::string_view text) {
  // Text that is not JSON becomes an empty value, which has no levels and so ends as nothing
  // below.
  const Json json = Json::Parse(text).value_or(Json());
  ChapterRef chapter{json["cid"].Int(), List(json["levels"], ReadLevel)};
  if (chapter.levels.empty()) return std::nullopt;
  chapter.Sort();
  return chapter;
}

std::string ChapterRef::ToString() const {
  return Json().Set("cid", chapterId).Set("levels", Array(levels, WriteLevel)).Write();
}

// Levels with equal ids may end up in either order, as this sort is not stable.
void ChapterRef::Sort() {
  std::ranges::sort(levels, {}, &LevelRef::levelId);
}

}  // namespace Tessarock

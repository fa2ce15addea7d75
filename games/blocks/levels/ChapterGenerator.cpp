/*
 * Builds a chapter in passes over its levels: boards first, then the theme, then goals, then
 * overlays and colors. The order matters, since the theme raises a goal weight before goals are
 * drawn, and overlays are picked to suit both the board and the goals already chosen. The draws
 * share the use counts and weights held in the generator, so limits apply to the chapter as a
 * whole. Unused boards and recent themes are kept in the settings and carry over to the next
 * chapter.
 */
#include "games/blocks/levels/ChapterGenerator.h"

#include "app/player/Prefs.h"
#include "common/RandomSet.h"
#include "engine/data/Random.h"
#include "games/blocks/board/GridLayoutDefinitions.h"
#include "games/blocks/board/LoopMechanicManager.h"
#include "games/blocks/player/SlabwisePlayer.h"

#include <algorithm>

namespace Tessarock {

static const std::vector<GridLayout>& Layouts(GridLayout::NodeType kind) {
  return SlabwiseGameEcon::Instance()->gridLayoutDefinitions().GetGridLayoutsByType(kind);
}

static NumberList ReadList(std::string_view key) {
  NumberList list;
  FromText(Prefs::GetString(key), list);
  return list;
}

static void StoreUses(std::string_view key, const std::vector<int>& uses) {
  Json counts = Json::EmptyObject();
  for (size_t i = 0; i < uses.size(); ++i) counts.Set(ToText(i), uses[i]);
  Prefs::SetJson(key, counts);
}

ChapterRef ChapterGenerator::GenerateDynamicChapter(int chapterId, int firstLevelId) {
  ChapterRef chapter;
  chapter.chapterId = chapterId;
  // Level ids run on without gaps: with 10 levels from 21 on, the chapter holds 21 to 30.
  for (int i = 0; i < econ_.levelsPerChapter; ++i)
    chapter.levels.emplace_back().levelId = firstLevelId + i;
  SlabwisePlayer::Instance()->chapterPowerupUsed = 0;

  ChooseBoards(chapter.levels);
  ChooseTheme();
  for (LevelRef& level : chapter.levels) GenerateGoalsForLevelRef(level);
  for (LevelRef& level : chapter.levels) Furnish(level);
  StoreUses(PREFKEY_CHAPTER_GOAL_INST_COUNT, goalUses_);
  StoreUses(PREFKEY_CHAPTER_ALM_INST_COUNT, mechanicUses_);
  return chapter;
}

// ---- boards ----

void ChapterGenerator::ChooseBoards(std::vector<LevelRef>& levels) const {
  RandomSet open;
  open.addIntRange(0, int(levels.size()) - 1);
  // The loop relies on roll() taking out the index it returns, so every level gets one board. The
  // first normalGridsPerChapter draws get the default board, and as the indices come in random
  // order, those levels are scattered over the chapter.
  for (int drawn = 0; open.count() > 0; ++drawn) {
    levels[size_t(open.roll())].layoutId = drawn < econ_.normalGridsPerChapter
                                               ? DEFAULT_NORMAL_GRIDLAYOUT_ID
                                               : GetRandomNormalGridLayoutId();
  }
}

int ChapterGenerator::GetRandomNormalGridLayoutId() {
  const int last = int(Layouts(GridLayout::NodeType::BlankSpace).size());
  NumberList bag = ReadList(PREFKEY_UNUSED_NORMAL_LAYOUTS);
  // The stored bag may come from a time with other layouts, so ids outside 2 to last are dropped
  // before the draw.
  std::erase_if(bag, [&](int id) { return id <= DEFAULT_NORMAL_GRIDLAYOUT_ID || id > last; });
  // An empty bag starts a new round. With 5 layouts it holds 2, 3, 4 and 5; drawing 3 leaves 2, 4
  // and 5 for later calls.
  if (bag.empty())
    for (int id = DEFAULT_NORMAL_GRIDLAYOUT_ID + 1; id <= last; ++id) bag.push_back(id);
  // Still empty means that there is no layout besides the default.
  if (bag.empty()) return DEFAULT_NORMAL_GRIDLAYOUT_ID;

  const int id = Random().Pick(bag);
  std::erase(bag, id);
  Prefs::SetString(PREFKEY_UNUSED_NORMAL_LAYOUTS, ToText(bag));
  return id;
}

// ---- goals ----

std::vector<int> ChapterGenerator::RecentThemes() {
  return ReadList(PREFKEY_PREV_THEME_MECHANICS);
}

void ChapterGenerator::ChooseTheme() {
  constexpr int kNoTheme = -1, kRemembered = 2;
  NumberList recent = RecentThemes();
  RandomSet themes;
  // The set holds indices into goalWeights_, so -1 can stand for no theme without clashing with
  // one.
  themes.add(kNoTheme, float(econ_.noThemeMechanicWeight));
  for (size_t i = 0; i < goalWeights_.size(); ++i) {
    const GoalWeight& goal = goalWeights_[i];
    // Themes of the last two chapters are left out, so a theme can return in the third chapter
    // after its use at the earliest.
    if (goal.themeWeight > 0 && !std::ranges::count(recent, int(goal.type)))
      themes.add(int(i), float(goal.themeWeight));
  }
  // A chapter without a theme is remembered as -1 and also pushes out an older entry. From 4, 7 a
  // draw of type 9 leaves 7, 9, and no theme leaves 7, -1.
  recent.push_back(kNoTheme);
  if (const int drawn = themes.roll(); drawn != kNoTheme) {
    GoalWeight& theme = goalWeights_[size_t(drawn)];
    // Only this generator's copy of the weights is raised; the economy's own stay as they are.
    theme.weight *= econ_.themeMechanicWeightMultiplier;
    recent.back() = int(theme.type);
  }
  while (recent.size() > kRemembered) recent.erase(recent.begin());
  Prefs::SetString(PREFKEY_PREV_THEME_MECHANICS, ToText(recent));
}

void ChapterGenerator::GenerateGoalsForLevelRef(LevelRef& level) {
  const int goalCount =
      std::max(1, Random().Pick(SlabwisePlayer::Instance()->computedGoalQuantity));
  RandomSet all, onGrid;
  for (size_t i = 0; i < goalWeights_.size(); ++i) {
    const GoalWeight& goal = goalWeights_[i];
    // goalUses_ counts over the whole chapter, so a goal that has reached its max is closed to the
    // levels that follow.
    if (goalUses_[i] >= goal.max || goal.weight <= 0) continue;
    all.add(int(i), float(goal.weight));
    if (goal.gridObjective) onGrid.add(int(i), float(goal.weight));
  }
  for (int i = 0; i < goalCount; ++i) {
    // The first goal has to be one on the grid, the others may be of either kind. When no grid
    // goal is left, the level ends up without goals, and LevelManager gives it one when it is
    // built.
    RandomSet& from = i == 0 ? onGrid : all;
    if (from.count() == 0) break;
    const int drawn = from.roll();
    // The first goal was drawn from onGrid, so it is taken out of the other set by hand; otherwise
    // the level could get it twice.
    if (i == 0) all.use(drawn);
    ++goalUses_[size_t(drawn)];
    const Goal::GoalType type = goalWeights_[size_t(drawn)].type;
    level.goals.push_back({type, TargetOf(type, goalCount)});
  }
}

int ChapterGenerator::TargetOf(Goal::GoalType type, int goalCount) const {
  const auto required = econ_.goalRequirements.find(type);
  // A grid goal gets 0 here because its target is counted on the finished board by
  // LevelManager::AddGoalsRemoveColorsForLevel().
  if (Goal::IsGoalGridObjective(type) || required == econ_.goalRequirements.end()) return 0;
  const std::vector<int>& targets = required->second;
  if (targets.empty()) return 0;
  const auto& increments = SlabwisePlayer::Instance()->goalRequirementIncrement;
  // Targets are listed by the number of goals in the level. With 30, 20, 15, two goals give 20,
  // while four goals exceed the list and fall back to the first entry, 30. The player's increment
  // for the type comes on top.
  return targets[goalCount <= std::ssize(targets) ? size_t(goalCount - 1) : 0] +
         (increments.contains(type) ? increments.at(type) : 0);
}

// ---- overlays and mechanics ----

void ChapterGenerator::Furnish(LevelRef& level) {
  using enum Goal::GoalType;
  int colorGoals = 0;
  for (const GoalRef& goal : level.goals) {
    if (goal.goalType == ClearJellies)
      SetSpecialLayoutIdToLevelRef(level, GridLayout::NodeType::Dot);
    if (goal.goalType == ClearStones)
      SetSpecialLayoutIdToLevelRef(level, GridLayout::NodeType::Stone);
    if (goal.goalType == RemoveBlocks) ++colorGoals;
  }
  for (const MechanicType mechanic : GenerateAdditionalLevelMechanicTypes()) {
    if (mechanic != MechanicType::Loops) continue;
    SetSpecialLayoutIdToLevelRef(level, GridLayout::NodeType::Loop);
    level.additionalMechanics.push_back(LoopMechanicManager::GetMetadata());
  }
  // Each RemoveBlocks goal needs a color of its own, so those colors are not open for removal.
  const int spareColors = int(BlockColor::STANDARD_REGULAR_COLORS.size()) - colorGoals;
  for (const int chance : econ_.colorRemovalChance) {
    if (chance <= 0 || level.colorsToRemove >= spareColors) break;
    ++level.colorsToRemove;
  }
}

std::vector<MechanicType> ChapterGenerator::GenerateAdditionalLevelMechanicTypes() {
  RandomSet open;
  for (size_t i = 0; i < mechanicWeights_.size(); ++i)
    if (mechanicUses_[i] < mechanicWeights_[i].max)
      open.add(int(i), float(mechanicWeights_[i].weight));
  std::vector<MechanicType> types;
  // Drawing None ends the search, so its weight decides how often a level gets nothing more. None
  // is not counted as a use and stays open for the next level.
  for (int left = open.count(); left > 0; --left) {
    const auto drawn = size_t(open.roll());
    if (mechanicWeights_[drawn].type == MechanicType::None) break;
    ++mechanicUses_[drawn];
    types.push_back(mechanicWeights_[drawn].type);
  }
  return types;
}

static bool IsSpecial(const GridLayout& special, int node) {
  // An overlay may be shorter than the board; nodes past its end count as not covered.
  return node < std::ssize(special.gridData) &&
         special.gridData[size_t(node)] == GridLayoutDefinitions::ON;
}

// Whether some node of the overlay lies on a hole, or some on the board.
static bool Touches(const GridLayout& base, const GridLayout& special, bool holes) {
  for (int node = 0; node < std::ssize(base.gridData); ++node)
    if (IsSpecial(special, node) &&
        base.IsFlagSetOnGridDataNode(node, GridLayout::NodeType::Void) == holes)
      return true;
  return false;
}

// Of all rows or all columns; 0 when the overlay takes the whole of one.
static int LongestFreeRun(const GridLayout& base, const GridLayout& special, bool rows) {
  const int width = base.columnCount, height = base.rowCount();
  int longest = 0;
  for (int line = 0; line < (rows ? height : width); ++line) {
    int cells = 0, free = 0, run = 0;
    for (int along = 0; along < (rows ? width : height); ++along) {
      // Nodes are numbered row by row: with a width of 8, row 2 and column 3 meet at 2 * 8 + 3 =
      // 19.
      const int node = rows ? line * width + along : along * width + line;
      const bool isOn = !base.IsFlagSetOnGridDataNode(node, GridLayout::NodeType::Void);
      const bool isFree = isOn && !IsSpecial(special, node);
      cells += isOn;
      free += isFree;
      // A hole breaks a run just as a covered node does. In a full row of 8 with node 2 covered,
      // the runs are 2 and 5, so the row offers 5.
      run = isFree ? run + 1 : 0;
      longest = std::max(longest, run);
    }
    // A line made only of holes has no cells and is passed over. A line whose cells are all
    // covered gives 0, which fails the caller's test whatever the other lines offer.
    if (cells > 0 && free == 0) return 0;
  }
  return longest;
}

bool ChapterGenerator::CheckEntireRowColumnCompatible(int baseId, int specialId,
                                                      GridLayout::NodeType flag) {
  if (flag == GridLayout::NodeType::BlankSpace) return true;
  if (specialId < 1 || specialId > std::ssize(Layouts(flag))) return false;
  // The base id must be valid: at() throws for an id of 0 or one beyond the list.
  const GridLayout& base = Layouts(GridLayout::NodeType::BlankSpace).at(size_t(baseId - 1));
  const GridLayout& special = Layouts(flag)[size_t(specialId - 1)];
  // Loops may not lie on holes at all, while other overlays may, as long as some node lies on the
  // board.
  if (flag == GridLayout::NodeType::Loop && Touches(base, special, true)) return false;
  return Touches(base, special, false) &&
         LongestFreeRun(base, special, true) >= MAX_SHAPE_PIECE_WIDTH &&
         LongestFreeRun(base, special, false) >= MAX_SHAPE_PIECE_HEIGHT;
}

// Any of those that suit the board, or none. Dots are in nobody's way: one has to lie on it.
void ChapterGenerator::SetSpecialLayoutIdToLevelRef(LevelRef& level, GridLayout::NodeType flag) {
  const GridLayout& base = Layouts(GridLayout::NodeType::BlankSpace).at(size_t(level.layoutId - 1));
  std::vector<int> suitable;
  for (int id = 1; id <= std::ssize(Layouts(flag)); ++id) {
    if (flag == GridLayout::NodeType::Dot
            ? Touches(base, Layouts(flag)[size_t(id - 1)], false)
            : CheckEntireRowColumnCompatible(level.layoutId, id, flag))
      suitable.push_back(id);
  }
  // With no suitable overlay the id stays 0. The goal remains in the level, but its count on the
  // board is then 0 and LevelManager leaves it out.
  if (suitable.empty()) return;
  const int id = Random().Pick(suitable);
  if (flag == GridLayout::NodeType::Dot) level.dotLayoutId = id;
  if (flag == GridLayout::NodeType::Stone) level.stoneLayoutId = id;
  if (flag == GridLayout::NodeType::Loop) level.loopLayoutId = id;
}

}  // namespace Tessarock

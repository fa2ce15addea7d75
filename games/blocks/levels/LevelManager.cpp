/*
 * Keeps the chapter the player is in and builds playable levels from it. A chapter comes from the
 * shipped ones, from the text stored in the settings or from the generator, in that order. For a
 * challenge level the current chapter is checked against the player's level and reloaded if it
 * doesn't fit, then CreateLevel() lays the overlays on the board, counts the goals and sets up the
 * mechanics. Zen levels need no chapter. Initialize() has to come first, as it readies the shipped
 * chapters.
 */
#include "games/blocks/levels/LevelManager.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "common/RandomSet.h"
#include "engine/data/Log.h"
#include "games/blocks/board/GridLayoutDefinitions.h"
#include "games/blocks/board/LoopMechanicManager.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/levelfile/TKQDataParser.h"
#include "games/blocks/levels/ChapterGenerator.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/tutorials/TKQFtuxData.h"

#include <algorithm>

namespace Tessarock {

DESCRIBE(LevelManager, Component) {}

// From 1; none when there is no such layout.
static const GridLayout* FindLayout(GridLayout::NodeType kind, int id) {
  const auto& all =
      SlabwiseGameEcon::Instance()->gridLayoutDefinitions().GetGridLayoutsByType(kind);
  // An id of 0, which means no overlay, gives none as well, so callers need no test of their own.
  return id >= 1 && id <= std::ssize(all) ? &all[size_t(id - 1)] : nullptr;
}

void LevelManager::Initialize() {
  TKQDataParser::Instance()->Initialize();
  LoadChapterData();
  object()->Survive();
}

// ---- chapters ----

int LevelManager::GetChapterIdFromPlayerLevel(int level) {
  const TKQDataParser& shipped = *TKQDataParser::Instance();
  if (const ChapterRef* const chapter = shipped.GetPredefinedChapterDataFromLevel(level))
    return chapter->chapterId;
  // With 20 shipped levels in 2 chapters and 10 levels per chapter, levels 21 to 30 give chapter 3
  // and level 31 gives chapter 4. A level within the shipped range that no chapter holds would be
  // negative here, so it is raised to 0 and falls into chapter 3.
  const int beyond = std::max(0, level - shipped.TotalPredefinedLevels() - 1);
  return beyond / SlabwiseGameEcon::Instance()->levelsPerChapter +
         shipped.TotalPredefinedChapters() + 1;
}

int LevelManager::GetLevelIdFromChapterId(int chapterId) {
  const TKQDataParser& shipped = *TKQDataParser::Instance();
  if (const ChapterRef* const chapter = shipped.GetPredefinedChapterFromChapterId(chapterId))
    return chapter->FirstLevel().levelId;
  // The reverse of the calculation above: with the same numbers, chapter 4 has 4 - 2 - 1 = 1
  // generated chapter before it and starts at 20 + 10 + 1 = 31.
  const int before = chapterId - shipped.TotalPredefinedChapters() - 1;
  return shipped.TotalPredefinedLevels() + SlabwiseGameEcon::Instance()->levelsPerChapter * before +
         1;
}

const LevelRef* LevelManager::FindLevel(int levelId) const {
  // The result points into currentChapter and is lost when another chapter is assigned, so look it
  // up again after LoadChapterData().
  const auto found = std::ranges::find(currentChapter.levels, levelId, &LevelRef::levelId);
  return found == currentChapter.levels.end() ? nullptr : &*found;
}

// An update may have taken layouts away.
static bool CanBeBuilt(const LevelRef& level) {
  // An overlay id of 0 passes, but one that is set must still lead to a layout.
  return FindLayout(GridLayout::NodeType::BlankSpace, level.layoutId) && !level.goals.empty() &&
         (!level.HasDot() || FindLayout(GridLayout::NodeType::Dot, level.dotLayoutId)) &&
         (!level.HasStone() || FindLayout(GridLayout::NodeType::Stone, level.stoneLayoutId));
}

void LevelManager::LoadChapterData() {
  const int level = MetaGame().PlayerLevel();
  if (const auto* const shipped =
          TKQDataParser::Instance()->GetPredefinedChapterDataFromLevel(level)) {
    // Shipped chapters are not written to the settings, so a generated chapter stored there is
    // left alone.
    currentChapter = *shipped;
    return;
  }
  const int chapterId = GetChapterIdFromPlayerLevel(level);
  if (const std::string stored = Prefs::GetString(PREFKEY_CHAPTER_DATA); !stored.empty()) {
    // Damaged text becomes an empty chapter with id 0. Generated chapters start at 1 or above, so
    // it fails the test below and a new one is made.
    currentChapter = ChapterRef::Parse(stored).value_or(ChapterRef());
    if (currentChapter.chapterId == chapterId && FindLevel(level) &&
        std::ranges::all_of(currentChapter.levels, CanBeBuilt))
      return;
  }
  // Where a shipped file is damaged, generated levels stand in for it.
  const int first = std::min(level, GetLevelIdFromChapterId(chapterId));
  // If level 15 is missing among 20 shipped ones, the calculated start is 21 but the chapter
  // starts at 15. It has to contain the player's level, because GetGameLevelForChallengeMode()
  // uses the result of FindLevel() unchecked.
  currentChapter = ChapterGenerator().GenerateDynamicChapter(chapterId, first);
  // Stored at once, so that a restart brings back the same random chapter.
  Prefs::SetString(PREFKEY_CHAPTER_DATA, currentChapter.ToString());
}

// ---- levels ----

std::shared_ptr<Level> LevelManager::GetGameLevel(GameMode mode) {
  if (mode == GameMode::Zen) return std::make_shared<Level>(GetGameLevelForZenMode());
  if (mode == GameMode::Challenge) return std::make_shared<Level>(GetGameLevelForChallengeMode());
  Log::Error("Unsupported game mode '", NameOf(mode), "' retrieval attempt.");
  return nullptr;
}

Level LevelManager::GetGameLevelForChallengeMode() {
  const ChapterRef* const curated = TKQDataParser::Instance()->TutorialChapter();
  if (curated && SlabwisePlayer::Instance()->IsFTUXGameLevels()) {
    // This replaces the player's own chapter. The tutorial's id is below 1 and never matches a
    // calculated one, so the check further down loads the right chapter once the tutorial is over,
    // or when it lacks the level that is due.
    currentChapter = *curated;
    if (const LevelRef* const due = FindLevel(TKQFtuxData::PlayerFtuxLevel))
      return TKQFtuxData::CreateFtuxLevel(*due);
  }
  const int level = MetaGame().PlayerLevel();
  if (currentChapter.chapterId != GetChapterIdFromPlayerLevel(level) || !FindLevel(level))
    LoadChapterData();
  return CreateLevel(*FindLevel(level));
}

Level LevelManager::GetGameLevelForZenMode() {
  const auto& colors = BlockColor::STANDARD_REGULAR_COLORS;
  Level level;
  level.gameMode = GameMode::Zen;
  level.levelId = -10;
  level.gridLayout = PlayerGridLayout(GridLayout::ZenGridLayout);
  // All standard colors but the first are kept out.
  level.colorsRemoved.assign(colors.begin() + 1, colors.end());
  return level;
}

Level LevelManager::CreateLevel(const LevelRef& levelRef) {
  Level level;
  level.levelId = levelRef.levelId;
  const GridLayout* base = FindLayout(GridLayout::NodeType::BlankSpace, levelRef.layoutId);
  if (!base)
    base = FindLayout(GridLayout::NodeType::BlankSpace,
                      ChapterGenerator::DEFAULT_NORMAL_GRIDLAYOUT_ID);
  level.gridLayout = PlayerGridLayout(*base);
  // Loops come last because they clear the dots beneath them. All overlays have to be on the board
  // before the goals are counted, or the targets would be wrong.
  for (const auto& [flag, id] : {std::pair(GridLayout::NodeType::Dot, levelRef.dotLayoutId),
                                 std::pair(GridLayout::NodeType::Stone, levelRef.stoneLayoutId),
                                 std::pair(GridLayout::NodeType::Loop, levelRef.loopLayoutId)}) {
    if (const GridLayout* const special = FindLayout(flag, id))
      MergeSpecialLayoutToLevelLayout(level.gridLayout, *special, flag);
  }
  AddGoalsRemoveColorsForLevel(level, levelRef);
  SetupAdditionalMechanicsForLevel(level, levelRef);
  return level;
}

static bool MayCarry(const GridLayout& base, int node, GridLayout::NodeType flag) {
  const auto has = [&](GridLayout::NodeType other) {
    return base.IsFlagSetOnGridDataNode(node, other);
  };
  if (has(GridLayout::NodeType::Void)) return false;
  // A loop keeps its node free of dots, whichever of the two is laid first.
  if (flag == GridLayout::NodeType::Dot || flag == GridLayout::NodeType::ColorDot)
    return !has(GridLayout::NodeType::Loop);
  // Stones stay off nodes that hold a coin or life reward.
  if (flag == GridLayout::NodeType::Stone)
    return !has(GridLayout::NodeType::CoinReward) && !has(GridLayout::NodeType::LifeReward);
  // Of the remaining flags only Loop may be laid; others are refused on every node.
  return flag == GridLayout::NodeType::Loop;
}

void LevelManager::MergeSpecialLayoutToLevelLayout(GridLayout& base, const GridLayout& special,
                                                   GridLayout::NodeType flag) {
  // The two layouts may differ in length, and only the nodes they share are merged.
  const int nodes = int(std::min(base.gridData.size(), special.gridData.size()));
  for (int node = 0; node < nodes; ++node) {
    if (special.gridData[size_t(node)] != GridLayoutDefinitions::ON || !MayCarry(base, node, flag))
      continue;
    if (flag == GridLayout::NodeType::Loop) {
      base.RemoveFlagFromGridDataNode(node, GridLayout::NodeType::Dot);
      base.RemoveFlagFromGridDataNode(node, GridLayout::NodeType::ColorDot);
    }
    base.SetFlagToGridDataNode(node, flag);
  }
  for (const GridCellData& extra : special.extraGridData) {
    GridCellData* const own = base.GetOrAddExtraGridCellData(extra.cellId);
    // The link to the next cell means something only for loops; other overlays leave it as it was.
    if (flag == GridLayout::NodeType::Loop) own->loopNextCell = extra.loopNextCell;
  }
}

// A goal that is met from the start is left out, and a level without any gets one: the first piece
// would win it.
void LevelManager::AddGoalsRemoveColorsForLevel(Level& level, const LevelRef& levelRef) {
  using enum Goal::GoalType;
  constexpr int kRowsInstead = 10;
  std::vector<GoalRef> goals = levelRef.goals;
  // An overlay brings its own goal even if the chapter doesn't list one. The 0 is a placeholder
  // that the count below replaces.
  const auto require = [&](Goal::GoalType type) {
    if (!std::ranges::count(goals, type, &GoalRef::goalType)) goals.push_back({type, 0});
  };
  if (levelRef.HasDot()) require(ClearJellies);
  if (levelRef.HasStone()) require(ClearStones);

  RandomSet colors;
  colors.addIntRange(0, int(BlockColor::STANDARD_REGULAR_COLORS.size()) - 1);
  for (const GoalRef& ref : goals) {
    Goal goal(ref.goalType, ref.targetValue);
    if (Goal::IsGoalGridObjective(ref.goalType)) {
      // The count on the merged board overrides any target in the chapter: 6 dots left on the
      // board make a target of 6, whatever the file says.
      goal.targetValue = level.gridLayout.GetNodeTypeGridCount(
          ref.goalType == ClearStones ? GridLayout::NodeType::Stone : GridLayout::NodeType::Dot);
    }
    // Relies on roll() taking out the color it returns, so that two color goals in a level don't
    // ask for the same one.
    if (Goal::IsGoalColorBased(ref.goalType))
      goal.goalColorValue = BlockColor::STANDARD_REGULAR_COLORS[size_t(colors.roll())];
    if (goal.goalType != None && goal.targetValue > 0) level.goals.push_back(goal);
  }
  if (level.goals.empty()) level.goals.emplace_back(ClearRows, kRowsInstead);
}

void LevelManager::SetupAdditionalMechanicsForLevel(Level& level, const LevelRef& levelRef) {
  for (const LevelMechanicMetadata& mechanic : levelRef.additionalMechanics) {
    // Loops work on the merged board, so this runs after the overlays are laid. Other mechanics
    // are only recorded in the level.
    if (mechanic.mechanicType == MechanicType::Loops)
      LoopMechanicManager::Instance()->SetupLoops(level.gridLayout, mechanic);
    level.additionalMechanics.push_back(LevelMechanicMetadata::Clone(mechanic));
  }
}

}  // namespace Tessarock

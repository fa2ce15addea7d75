#pragma once
// Makes up a chapter for the level manager: a theme, a board for each level, goals sized by the
// economy, and the dots and stones that they need. Boards and themes do not repeat soon; what that
// takes is kept in the settings.

#include "games/blocks/board/GridLayout.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/levelfile/ChapterRef.h"

namespace Tessarock {

class ChapterGenerator {
 public:
  static constexpr int DEFAULT_NORMAL_GRIDLAYOUT_ID = 1;
  static constexpr int MAX_SHAPE_PIECE_WIDTH = 5, MAX_SHAPE_PIECE_HEIGHT = 5;
  static constexpr std::string_view PREFKEY_UNUSED_NORMAL_LAYOUTS = "tkq_avail_normlayid";
  static constexpr std::string_view PREFKEY_PREV_THEME_MECHANICS = "tkq_prev_tm";
  static constexpr std::string_view PREFKEY_CHAPTER_GOAL_INST_COUNT = "tkq_ch_goli";
  static constexpr std::string_view PREFKEY_CHAPTER_ALM_INST_COUNT = "tkq_ch_almi";

  ChapterRef GenerateDynamicChapter(int chapterId, int firstLevelId);  // once for each generator

  static std::vector<int> RecentThemes();    // numbers of goal types, or -1; the latest last
  static int GetRandomNormalGridLayoutId();  // each but the default once, before any comes again
  // Whether the overlay leaves every line playable, and room for the longest piece either way.
  static bool CheckEntireRowColumnCompatible(int baseId, int specialId, GridLayout::NodeType flag);

 private:
  void ChooseBoards(std::vector<LevelRef>& levels) const;
  void ChooseTheme();
  void GenerateGoalsForLevelRef(LevelRef& level);
  int TargetOf(Goal::GoalType type, int goalCount) const;
  static void SetSpecialLayoutIdToLevelRef(LevelRef& level, GridLayout::NodeType flag);
  std::vector<MechanicType> GenerateAdditionalLevelMechanicTypes();
  void Furnish(LevelRef& level);

  const SlabwiseGameEcon& econ_ = *SlabwiseGameEcon::Instance();
  std::vector<GoalWeight> goalWeights_ = econ_.goalWeights;  // the theme's is raised
  // The economy's mechanics are no candidates: only chapters made by hand have loops.
  std::vector<MechanicWeight> mechanicWeights_ = {
      {MechanicType::None, econ_.noAdditionalMechanicsWeight, 1}};
  std::vector<int> goalUses_ = std::vector<int>(goalWeights_.size());
  std::vector<int> mechanicUses_ = std::vector<int>(mechanicWeights_.size());
};

}  // namespace Tessarock

// Reports for the HUD about the levels of the word games.

#include "app/App.h"
#include "app/player/Player.h"
#include "debug/panel/DebugText.h"
#include "words/flow/MainController.h"
#include "words/levels/LXQChapterManager.h"

namespace {

std::string LevelTracking() {
  const MainController* const level = MainController::instance();
  // Outside a level there is no controller to ask, and other games have no such report; both cases
  // give an empty text. The null check must come before the counts are read.
  if (!level || !Games{GameId::Lexomire, GameId::Pocketril}.HasRunning()) return {};
  return DebugText::Coloured("Hints Used: ", "#AAFFBB", level->HintsUsed()) +
         DebugText::Coloured("Hints Used Picker: ", "#AAFFBB", level->HintsUsedPicker()) +
         DebugText::Coloured("Hints Used Mega: ", "#AAFFBB", level->HintsUsedMega()) +
         DebugText::Coloured("Extra Found: ", "#F2240D", level->ExtraWordsFound()) +
         DebugText::Coloured("Words Found: ", "#D5CF01", level->WordsCompleted()) +
         DebugText::Coloured("Shuffles Used: ", "#77BB66", level->ShufflesUsed());
}

// Builds a list of lines and joins it at the end. With two levels to skip it shows "Number of
// Levels To Skip: 2" and closes with one line for each of them.
std::string LevelsSkipped() {
  if (!kWordGames.HasRunning()) return {};
  constexpr const char* kRule = "- - - - - - - - - -";
  const LevelSkip& skip = LXQChapterManager::Instance()->levelSkip;
  std::vector<std::string> lines = {
      "Level Skip Checks:",
      Format("Player Level: {0}", App::Player()->level()),
      skip.debugFetchFromLevelSkipStatus(),
      kRule,
      "Skip Level Debug Info:",
      Format("Number of Levels To Skip: {0}", skip.LevelsToSkip().size())};
  // Held in a variable so that the status outlives the loop over its members.
  const Json status = skip.CurrentLevelSkipStatus();
  // Prints whatever members the status has, so a new one shows up without a change here.
  for (const auto& [name, value] : status.Members())
    lines.push_back(Format("{0}: {1}", name, value.Text()));
  lines.insert(lines.end(), {kRule, "", "Levels to Skip:"});
  for (const SkippedLevel& level : skip.LevelsToSkip()) lines.push_back(level.ToDebugString());
  return DebugText::Lines(lines);
}

// Levels are generated without end, so there is nothing to run out of.
std::string InfinityMode() {
  // Both answers are constants and no game state is read, so the report is the same on each call.
  constexpr const char* Debug_RanOutWhenTranslating = "False. Has not parsed any level data yet.";
  constexpr const char* Debug_FinishedContent = "False. Has not checked for finished content yet.";
  return Concat("\n\n<b>Infinity Mode: no longer exists</b>\n\n",
                "Ran Out Of Levels: ", Debug_RanOutWhenTranslating, "\n",
                "Finished Content: ", Debug_FinishedContent, "\n");
}

// Pairs each report with the name that a HUD row asks for. Renaming one means changing the rows
// that use it, such as the Infinity Mode row of the Pocketril page.
const DebugText texts[] = {{"GetGameLevelTrackingInfo", LevelTracking},
                           {"GetLevelsSkippedInfo", LevelsSkipped},
                           {"GetInfinityModeInfo", InfinityMode}};

}  // namespace

/*
 * Leads a game of Word Arrows from set to set. It draws a word set that was not used lately, hands
 * it to the logic together with a speed for the player's level, and tracks hearts and the playing
 * state. Listeners such as the wheel follow that state through OnPlayingStateChanged. The draw
 * history is kept in Prefs, so repeats are also avoided across sessions. A set with the wrong
 * number of words is reported and another is drawn, up to a limit.
 */
#include "minigames/arrows/ArrowWheelGameManager.h"

#include "app/player/Prefs.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "minigames/arrows/ArrowWheelLogic.h"
#include "minigames/arrows/ArrowWheelUIController.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/windows/MinigamesUIController.h"

#include <algorithm>
#include <cmath>

namespace KVQ::Minigames::ArrowWheel {

DESCRIBE(ArrowWheelGameManager, Component) {
  FIELDS(word_level_list);
}

static const Minigame arrows(10, {.id = std::string(ArrowWheelGameManager::MINIGAME_NAME),
                                  .name = "Word Arrows",
                                  .scene = "minigame_arrow_wheel",
                                  .sprite = "Icon_ArrowWheel",
                                  .unlockLevel = 20,
                                  .dlcPack = "arrows",
                                  .deeplinkIndex = 5});

// CurrentLevelInfo names this number in its text, so change both together.
static constexpr size_t kHistory = 100;
static constexpr int kTriesToLoad = 4;
static constexpr float kBetweenSets = 0.5f;

void ArrowWheelGameManager::OnStart() {
  Play(MINIGAME_NAME);
}

void ArrowWheelGameManager::Instance_OnInjectTracking(Json& dictionary) {
  dictionary.Set("Total Lives Used", _livesUsed);
}

// Listeners are told only of a change; setting the same state twice notifies them once.
void ArrowWheelGameManager::SetIsPlaying(bool playing) {
  if (std::exchange(isPlaying, playing) != playing) OnPlayingStateChanged(playing);
}

// Seconds per turn, falling with the player's level: 8 at level 0 and about 5.72 at level 100.
float ArrowWheelGameManager::LevelRotation() const {
  return 8 * std::pow(0.996651f, float(PlayerLevel()));
}

// A higher multiplier means less time per turn: 8 seconds at 1.25 times the speed become 6.4.
float ArrowWheelGameManager::AdjustedRotation() const {
  return LevelRotation() / ArrowWheelLogic::Instance()->SpeedMultiplier();
}

// ---- word sets ----

const std::vector<std::string>& ArrowWheelGameManager::Levels() {
  // Read on first use and again after a clear. Turning "\r" into "\n" and dropping empty parts
  // lets Windows line ends through without blank sets.
  if (levels.empty())
    levels = Split(Replace(Resources::Text(word_level_list).value_or(""), "\r", "\n"), "\n",
                   EmptyParts::Drop);
  return levels;
}

const std::vector<int>& ArrowWheelGameManager::UsedLevels() {
  // The optional tells "not loaded" from "loaded but empty", so an empty history is not read from
  // Prefs again.
  if (usedLevels) return *usedLevels;
  usedLevels.emplace();
  const Json stored = Prefs::GetJson(usedLevelsKey);
  for (const Json& number : stored) usedLevels->push_back(number.Int());
  return *usedLevels;
}

std::vector<std::string> ArrowWheelGameManager::LevelWords() {
  // The call to Levels() also loads the list, which makes the direct index below valid. An index
  // of -1, for no level, gives no words.
  if (currentLevel < 0 || currentLevel >= std::ssize(Levels())) return {};
  return Split(levels[currentLevel], ",");
}

bool ArrowWheelGameManager::IsCurrentLevelUsed() {
  // GetRandomLevel has already added the current set to the history, so one entry is the set
  // itself and only a second one means earlier use.
  return std::ranges::count(UsedLevels(), currentLevel) > 1;
}

int ArrowWheelGameManager::GetRandomLevel() {
  if (Levels().size() < 2) return -1;
  std::vector<int> history = UsedLevels(), candidates;
  for (;; history.erase(history.begin())) {  // a short file frees its oldest set
    for (int line = 1; line < std::ssize(levels); ++line)
      if (!std::ranges::count(history, line)) candidates.push_back(line);
    if (!candidates.empty()) break;
  }
  history.push_back(Random().Pick(candidates));
  // Cuts from the front, so the newest entries remain: of 101 the oldest one goes.
  if (history.size() > kHistory) history.erase(history.begin(), history.end() - kHistory);
  // Written as a JSON array because UsedLevels reads it back with GetJson. Prefs and the cached
  // copy are updated together.
  Prefs::SetString(usedLevelsKey, Concat("[", Join(history, ","), "]"));
  usedLevels = history;
  return history.back();
}

// Tries until a set has the expected number of words or the tries are used up. A good draw sets
// the failure count back to zero.
bool ArrowWheelGameManager::DrawWholeSet() {
  for (; consecutiveFailures < kTriesToLoad; ++consecutiveFailures) {
    currentLevel = GetRandomLevel();
    if (LevelWords().size() == ExpectedWordCount) {
      consecutiveFailures = 0;
      return true;
    }
    // The report reads the loaded lines, so it must come before the clear, which makes the next
    // draw load the file again.
    ReportBrokenLevels();
    levels.clear();
  }
  return false;
}

// Lists each line with a wrong word count, numbered from 0 as currentLevel is.
void ArrowWheelGameManager::ReportBrokenLevels() {
  std::string broken;
  for (size_t line = 0; line < levels.size(); ++line)
    if (Split(levels[line], ",").size() != ExpectedWordCount)
      broken += Concat(line, " : ", levels[line], "\n");
  const size_t words = LevelWords().size();
  Log::Error(Format(
      "ArrowWheelGameManager.StartNewLevel() error: currentLevel:{0}, {1}, BrokenLevels:\n{2}",
      currentLevel, words ? Concat("LevelWords.Length:", words) : "LevelWords:null", broken));
}

void ArrowWheelGameManager::ShowLoadError() const {
  if (auto* const windows = MinigamesUIController::Instance()) windows->ShowLevelLoadError();
}

// ---- from set to set ----

void ArrowWheelGameManager::StartNewLevel() {
  if (!DrawWholeSet()) {
    SetIsPlaying(false);
    return ShowLoadError();
  }
  ArrowWheelLogic::Instance()->Setup(LevelWords(), LevelRotation());
  ArrowWheelUIController::Instance()->UpdateUIHearts(Hearts);
  ArrowWheelUIController::Instance()->SetActiveInfoText(true);
  SetIsPlaying(true);
}

// Refills the hearts but keeps the count of lives used, which goes into tracking; the restart
// below clears that too.
void ArrowWheelGameManager::StartNewLevelFreshLives() {
  Hearts = MaxHearts;
  StartNewLevel();
}

void ArrowWheelGameManager::RestartNewLevelFreshLives() {
  _livesUsed = 0;
  StartNewLevelFreshLives();
}

void ArrowWheelGameManager::HandleLevelComplete() {
  // Play stops before the win is reported, so the wheel already stands by then.
  SetIsPlaying(false);
  Won(0, kBetweenSets);
}

void ArrowWheelGameManager::HandleFailure() {
  SetIsPlaying(false);
  Lost(kBetweenSets);
}

// Returns whether play can go on: going from 2 hearts to 1 gives true, from 1 to 0 false. Ending
// the game is left to the caller.
bool ArrowWheelGameManager::TakeLife() {
  ++_livesUsed;
  ArrowWheelUIController::Instance()->UpdateUIHearts(--Hearts);
  return Hearts > 0;
}

// Tells only the interface; isPlaying and the other listeners of the playing state are not
// touched.
void ArrowWheelGameManager::GoOnAlone(bool) {
  ArrowWheelUIController::Instance()->OnPlayingStateChanged(false);  // by its continue button
}

// ---- for the debug panel ----

static std::string Yellow(std::string_view text) {
  return Format("<color=#D5CF01><b>{0}</b></color>", text);
}

static std::string TurnText(float seconds) {
  // Rounds to thousandths by way of a whole number: 5.7204 becomes 5720 and then 5.72.
  const Decimal rounded = Decimal(int(std::lround(seconds * 1000))) / Decimal(1000);
  return Yellow(AmountText(rounded, "0.000")) + " seconds per rotation \n\n";
}

// Being static, it can be called while the game is not running and then says so.
std::string ArrowWheelGameManager::CurrentLevelInfo() {
  ArrowWheelGameManager* const game = Instance();
  if (!game) return "Word Arrows not running.";
  return Concat(Format("Current word set is #{0}: \n{1}\n\n", game->currentLevel,
                       Yellow(game->LevelWordsString())),
                Format("Is word set used in last 100 levels: \n{0}\n\n",
                       Yellow(ToText(game->IsCurrentLevelUsed()))),
                "Rotation speed: \n", TurnText(game->LevelRotation()),
                "Adjusted rotation speed: \n", TurnText(game->AdjustedRotation()),
                Format("Used word sets: \n{0}\n\n", Yellow(game->UsedLevelsString())));
}

// A short set gives an empty text, which also protects the access to the first word. That word is
// red because it is the odd one, the others yellow.
std::string ArrowWheelGameManager::LevelWordsString() {
  const std::vector<std::string> words = LevelWords();
  if (words.size() < ExpectedWordCount) return "";
  std::string text = Format("<color=#cd0202><b>{0}</b></color>, ", words[0]);
  for (size_t i = 1; i < words.size(); ++i) text += Yellow(words[i]) + ", ";
  return text;
}

std::string ArrowWheelGameManager::UsedLevelsString() {
  return UsedLevels().empty() ? "" : Join(UsedLevels(), ",") + ",";
}

}  // namespace KVQ::Minigames::ArrowWheel

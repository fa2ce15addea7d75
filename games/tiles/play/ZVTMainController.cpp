/*
 * Runs a letter-tile level from loading to its end. OnStart builds the level from the player's
 * number and saved progress, sorts its answers into found and open ones, and lets a routine bring
 * up the grid. CheckAnswer judges a word; an accepted one passes through Accept, which updates the
 * level, raises events, owes free letters, saves, and ends the level when no answer is open. Free
 * letters arrive later in GrantReward, so the debt is kept in the progress until each is settled.
 * isLevelCompleted stops words, hints, letters and saving once the level is won.
 */
#include "games/tiles/play/ZVTMainController.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "common/coins/PanelryGenericCoinsGainedAnim.h"
#include "economy/ads/AdsManager.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Random.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "games/tiles/ZVTGameEcon.h"
#include "games/tiles/answers/ZVTWordRegion.h"
#include "games/tiles/grid/ZVTTextPreview.h"
#include "games/tiles/grid/ZVTUIGrid.h"
#include "games/tiles/level/ZVTLevelProgress.h"
#include "games/tiles/play/ZVTLevelClearPopup.h"
#include "games/tiles/tutorials/ZVTFtuxController.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/audio/Play.h"
#include "ui/audio/WGMusicController.h"
#include "ui/popups/WGMessagePopup.h"
#include "words/board/LineWord.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

DESCRIBE(ZVTMainController, Component) {
  REQUIRED(commonWordsSources, coinsGainedAnim, freeCoinButton, hintButton);
  FIELDS(uncommonWordsSources, rareWordsSources, lastWordhack);
}

// ---- opening ----

void ZVTMainController::LoadData() {
  levels = LevelRecords(App::Player()->level());
  commonWords.sources = commonWordsSources;
  // The reference is bound to uncommonAndRareWords.sources after the copy, so the rare sources are
  // added there and uncommonWordsSources stays as it was.
  std::vector<std::string>& others = uncommonAndRareWords.sources = uncommonWordsSources;
  others.insert(others.end(), rareWordsSources.begin(), rareWordsSources.end());
}

void ZVTMainController::OnStart() {
  textPreview = ZVTTextPreview::Instance();
  coinsGainedAnim->Set(App::Player()->credits());
  freeCoinButton->SetActive(AdsManager::Instance()->VideoEnabledAndUnlocked());
  WGMusicController::PlayForLevel();
  StartLevel();
}

void ZVTMainController::StartLevel() {
  const int number = std::max(App::Player()->level(), 1);
  if (levels.empty()) {
    Log::Error("No more pregenerated levels available");
    // currentLevel stays null on this way out, so callers of CurrentLevel must expect that when
    // the levels have run out.
    return ShowMoreLevelsMessage();
  }
  isLevelCompleted = false;
  currentLevel = std::make_unique<ZVTLevel>(LevelFor(number, levels));
  // The progress must be in place before the answer lines are loaded and before the answers are
  // sorted into found and open, as that sorting reads it.
  currentLevel->LoadProgress();
  ZVTWordRegion::Instance()->Load(currentLevel.get());
  CheckAvailableAndFoundWords();
  App::Tracker()->track(Events::WG_LEVEL_START,
                        Json()
                            .Set("Coin Balance", App::Player()->credits())
                            .Set("Current Lvl", currentLevel->level + 1)
                            .Set("Total Words", currentLevel->wordsCount()));
  StartRoutine(LoadLevel());
}

// Rebuilds both lists from the progress. Line i belongs to answer i of SortedWords, and a "0" in
// it marks a letter still hidden. With answers CAT and HOUSE and the single line "111", CAT is
// found, while HOUSE has no line yet and stays open. A level without saved lines thus starts with
// each answer open.
void ZVTMainController::CheckAvailableAndFoundWords() {
  const std::vector<std::string> answers = currentLevel->SortedWords();
  const std::vector<std::string>& lines = currentLevel->progress().wordRegionLetters;
  const std::vector<std::string>& extraWords = currentLevel->progress().extraWords;
  availableWords.clear();
  foundWords = {extraWords.begin(), extraWords.end()};
  for (size_t i = 0; i < answers.size(); ++i) {
    if (i < lines.size() && !Contains(lines[i], "0"))
      foundWords.insert(answers[i]);
    else
      availableWords.push_back(answers[i]);
  }
}

// The answer region reports a negative numPages until it is laid out, and the grid waits for that.
// The grid is enabled one frame after its tiles are loaded, and lessons and owed letters come
// last, when there is something to show them on.
Routine ZVTMainController::LoadLevel() {
  while (ZVTWordRegion::Instance()->numPages < 0) co_await EndOfFrame();
  ZVTUIGrid::Instance()->LoadLevel(*currentLevel);
  co_await EndOfFrame();
  ZVTUIGrid::Instance()->EnableGrid();
  ZVTFtuxController::Instance()->CheckFTUX();
  // The debt is set to 0 first because GrantLettersReward adds it again: 2 owed becomes 0 and then
  // 2. Without the exchange it would double to 4 at each restart.
  GrantLettersReward(std::exchange(currentLevel->progress().lettersOwed, 0));
}

void ZVTMainController::ShowMoreLevelsMessage() {
  WGMessagePopup::TellIn(MetaGame().ShowPanelryMonolith<WGMessagePopup>(), "NEW LEVELS",
                         "COMING SOON!!",
                         {this, [] { MetaGame().LoadScene(SceneType::Lobby, false); }});
}

// Six letters or more count as long, so HOUSE does not. The lesson on two free letters depends on
// this.
bool ZVTMainController::HasLongWordsInCurrentLevel() const {
  return std::ranges::any_of(currentLevel->words,
                             [](const auto& answer) { return answer.first.size() > 5; });
}

// ---- words ----

// Only these take a free letter, so that none completes an answer.
static std::vector<LineWord*> LinesWithRoom(const std::vector<std::string>& answers) {
  std::vector<LineWord*> lines;
  for (const std::string& answer : answers) {
    LineWord* const line = ZVTWordRegion::Instance()->GetLineWord(answer);
    if (line && line->HiddenCellsCount() > 1) lines.push_back(line);
  }
  return lines;
}

bool ZVTMainController::IsWord(const std::string& word) const {
  return currentLevel->words.contains(word) || commonWords.Contains(word) ||
         uncommonAndRareWords.Contains(word);
}

static std::string ReasonToRefuse(const std::string& word) {
  return word.size() < 3 ? Localization::Localize("zvt_too_short", "Words have 3 letters or more")
                         : Localization::Localize("zvt_no_word", "Not in the word list");
}

// Words found before are tested first, as IsWord would accept them again and they would earn a
// second reward. Whatever the verdict, the preview fades at the end.
void ZVTMainController::CheckAnswer(std::string word, const TilePath& gridPath) {
  if (isLevelCompleted) return textPreview->FadeOut();
  if (foundWords.contains(word)) {
    textPreview->SetExistColor();
    PlaySound(GeneralClip::WordExist);
    if (LineWord* const line = ZVTWordRegion::Instance()->GetLineWord(word)) line->ShowExists();
    textPreview->Explain(Localization::Localize("zvt_found_before", "Already found"));
  } else if (IsWord(word)) {
    Accept(word, gridPath);
  } else {
    textPreview->SetWrongColor();
    // A single letter only turns the wrong colour, without a sound or a reason. Two letters are
    // told that they are too short, and three or more that they are not in the list.
    if (word.size() > 1) {
      PlaySound(GeneralClip::WordIncorrect);
      textPreview->Explain(ReasonToRefuse(word));
    }
  }
  textPreview->FadeOut();
}

// The order matters. The word changes the level first, then the letters it earns are added to the
// debt, and only then is the level saved, so that a restart finds both the word and the debt. An
// extra word raises its event before its letter is granted, which lets the lesson open in time to
// take that letter.
void ZVTMainController::Accept(const std::string& word, const TilePath& gridPath) {
  const int removedBefore = RemovedTiles();
  currentLevel->words.contains(word) ? TakeAnswer(word, gridPath) : TakeExtraWord(word);
  textPreview->SetAnswerColor();
  WordSubmitted(word);
  foundWords.insert(word);
  GrantLettersReward(LettersReward::GetRewardByWordLength(word.size()));
  SaveLevel();
  // Counted as a difference, since RemovedTiles covers the whole level: 3 before and 5 after
  // reports 2. NotifyRemovedTiles keeps silent after the last answer.
  if (const int removed = RemovedTiles() - removedBefore) NotifyRemovedTiles(removed);
  if (availableWords.empty()) StartRoutine(LevelCompleted());
}

void ZVTMainController::TakeAnswer(const std::string& word, const TilePath& gridPath) {
  // The word lets go of its tiles before those of the path are checked, so that it no longer
  // counts when they are judged. With an empty path no tile is checked here.
  currentLevel->ReleaseTilesOf(word);
  for (Tile* const tile : gridPath) CheckDispensableTile(*tile);
  std::erase(availableWords, word);
  ZVTWordRegion::Instance()->ShowAnswer(word);
  PlaySound("TileWordFound");
}

void ZVTMainController::TakeExtraWord(const std::string& word) {
  ++currentLevel->progress().trackingLevelComplete.extraWordsFound;
  // This list is what puts extra words back into foundWords when the level is opened again.
  currentLevel->progress().extraWords.push_back(word);
  PlaySound(GeneralClip::ExtraWordFound);
  // With fewer than two lines to choose from the event is not raised, and so the lesson does not
  // begin, though the word still counts and earns its letters.
  if (LinesWithRoom(availableWords).size() > 1) NotifyExtraWordFound(word);
}

// Checking one tile can take away several, so they are collected in a list; the answer is whether
// there were any.
bool ZVTMainController::CheckDispensableTile(Tile& tile) {
  TilePath removed;
  currentLevel->RemoveIfDispensable(tile, removed);
  for (const Tile* const gone : removed) Log::Info("Remove Tile: ", gone->ToString());
  return !removed.empty();
}

int ZVTMainController::RemovedTiles() const {
  return static_cast<int>(std::ranges::count_if(currentLevel->ValidTiles(), &Tile::HasLeft));
}

// ---- free letters and hints ----

void ZVTMainController::GrantLettersReward(int randomLetters) {
  if (randomLetters <= 0 || isLevelCompleted) return;
  // The debt goes into the progress at once, while the routine counts down its own copy. If the
  // game is closed between the two, LoadLevel grants what is left.
  currentLevel->progress().lettersOwed += randomLetters;
  StartRoutine(GrantReward(randomLetters));
}

// Gives letters one by one, with hints locked meanwhile. Suppose 3 are due and only one line has
// two hidden cells: the first letter is granted and settled, leaving 2. The next try finds no line
// with room, so settled is 2, the debt falls to 0 and the loop ends.
Routine ZVTMainController::GrantReward(int randomLetters) {
  hintButton->SetInteractable(false);
  co_await Seconds(0.6);
  while (randomLetters > 0 && !isLevelCompleted) {
    const bool granted = GrantRandomLetter();
    const int settled = granted ? 1 : randomLetters;  // without room, the rest lapses
    randomLetters -= settled;
    // During the lesson the letter is not settled here, because it has not been shown yet:
    // DefferedShowHint settles it when it lands. Settling it here too would take it off the debt
    // twice.
    const auto taught = [] { return ZVTFtuxController::Instance()->IsExtraWordFtuxInProgress(); };
    if (granted && taught())
      co_await While(taught);  // it comes when the player has read on
    else
      SettleLetters(settled);
    if (granted) co_await Seconds(0.5);
  }
  hintButton->SetInteractable(true);
}

// At once: a letter that was seen must be there after a restart, and one that was not still comes.
void ZVTMainController::SettleLetters(int letters) {
  currentLevel->progress().lettersOwed -= letters;
  SaveLevel();
}

bool ZVTMainController::GrantRandomLetter() {
  const std::vector<LineWord*> lines = LinesWithRoom(availableWords);
  // Tells GrantReward to let the remaining letters lapse; without this the pick below would have
  // nothing to choose from.
  if (lines.empty()) return false;
  LineWord* const line = Random().Pick(lines);
  Cell* const cell = Random().Pick(line->HiddenCells());
  // While the lesson runs, the letter is only prepared and its window shows it later. Either way
  // it counts as granted.
  if (auto* const tutorials = ZVTFtuxController::Instance(); tutorials->IsExtraWordFtuxInProgress())
    tutorials->SetupExtraWordRewardLetter(line, cell);
  else
    ZVTWordRegion::Instance()->ShowHint(false, line, cell);
  return true;
}

void ZVTMainController::HintClick(bool free) {
  // No hint is sold when it could show nothing: no answer open, the level won, or the grid not
  // loaded yet.
  if (availableWords.empty() || isLevelCompleted || !ZVTUIGrid::Instance()->levelLoaded) return;
  const Price price{.amount = App::getGameEcon()->HintCost,
                    .source = "Hint",
                    .helpsIn = std::string(ZVTLevelProgress::LEVEL_PROGRESS_PREF_KEY)};
  // A free hint skips the charge. When a charge fails, the method leaves before any count or cell
  // has changed.
  if (!free && !WGStoreProxy::Charge(price, TrackerPurchasePoints::Game_Hint_OOC)) return;
  ZVTTrackingLevelComplete& counts = currentLevel->progress().trackingLevelComplete;
  // Free and paid hints are counted apart, and both counts are reported when the level is won.
  ++(free ? counts.trialHintsUsed : counts.hintsUsed);
  ZVTWordRegion::Instance()->ShowHint(false, nullptr, nullptr);
  PlaySound(GeneralClip::UseHint);
  Prefs::UsedHint(free);
  OnHintedUsed();
  SaveLevel();
}

void ZVTMainController::GrantCoins(int coins) {
  const Decimal before = App::Player()->credits();
  coinsGainedAnim->Play(before, before + coins, textPreview->object());
  Rewards::Give("credits", coins, {"Free Random Letter"});
}

// ---- saving, and the end ----

void ZVTMainController::SaveLevel() {
  // LevelCompleted deletes the progress, and a late save, such as from a letter being settled,
  // would write it back for a level already won.
  if (isLevelCompleted) return;
  // Grid and answer region first write their state into the level; only then does the progress go
  // to storage.
  ZVTUIGrid::Instance()->Save(*currentLevel);
  ZVTWordRegion::Instance()->Save(*currentLevel);
  currentLevel->progress().SaveToJSON();
}

Routine ZVTMainController::LevelCompleted() {
  const ZVTTrackingLevelComplete counts = currentLevel->progress().trackingLevelComplete;
  App::Tracker()->track(Events::WG_LEVEL_COMPLETE,
                        Json()
                            .Set("Current Lvl", currentLevel->level + 1)
                            .Set("Extra Words Found", counts.extraWordsFound)
                            .Set("Hints Used", counts.hintsUsed)
                            .Set("Trial Hints Used", counts.trialHintsUsed));
  // Set before the first wait, so that routines still running, such as GrantReward, find the level
  // closed when they go on.
  isLevelCompleted = true;
  // In the frame of the last answer: however soon the game is killed, the level is won.
  Player& player = *App::Player();
  player.SetLevel(player.level() + 1);
  player.SaveState();
  currentLevel->progress().Delete();
  // No input during the pause before the popup.
  GetOrAdd<FadeGroup>()->SetTakesInput(false);
  co_await Seconds(1.5);

  if (auto* const popup = MetaGame().ShowPanelryMonolith<ZVTLevelClearPopup>())
    popup->ShowWithEffects();
  OnLevelCompleted();
}

// ---- debugging ----

void ZVTMainController::Hack_GrantWord() {
  if (availableWords.empty() || !ZVTUIGrid::Instance()->levelLoaded) return;
  // lastWordhack takes answers from the end of the list instead of the start.
  const std::string word = lastWordhack ? availableWords.back() : availableWords.front();
  textPreview->SetText(word);
  textPreview->SetActive(true, false);
  textPreview->FadeIn();
  // The word goes through the usual judging, so rewards, saving and the end of the level follow as
  // for a player; the empty path only means that no tiles are checked.
  CheckAnswer(word, {});
}

void ZVTMainController::Hack_CompleteLevel() {
  if (currentLevel && !isLevelCompleted) StartRoutine(LevelCompleted());
}

void ZVTMainController::Find_Dispensable_tiles() {
  if (!currentLevel) return;
  for (Tile* const tile : currentLevel->ValidTiles()) CheckDispensableTile(*tile);
  Log::Error("Finish Find_Dispensable_tiles");
  WordSubmitted("");
}

}  // namespace KVQ::Tilewhirl

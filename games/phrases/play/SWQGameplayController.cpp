/*
 * Runs one phrase from its start to its payout. Init resumes or sets up the state, and Begin
 * derives the phase from it: kOpen while it is played, kSolved once the answer is right; kOver
 * follows when the save is dropped. Keys buy letters, or in solve mode type into blank slots.
 * Purchases and hints call CheckAnswer themselves, while typed letters wait until it is called. A
 * right answer raises the level and stores the prizes at once, and the save stays until the chest
 * is collected and no chapter gift is due.
 */
#include "games/phrases/play/SWQGameplayController.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/PlayerProperties.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "events/frame/WordGameEventsController.h"
#include "games/phrases/completion/SWQLevelCompletePopup.h"
#include "games/phrases/level/ChapterGift.h"
#include "games/phrases/level/SWQDataParser.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/level/SWQPlayer.h"
#include "games/phrases/play/EntryFee.h"
#include "games/phrases/screen/SWQGameplayUIController.h"
#include "games/phrases/screen/SWQKeyboard.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"

#include <numeric>

using enum SWQLetterSlotState;

DESCRIBE(SWQGameplayController, Component) {}

// Has to be set before the game scene is built, since PhraseScene reads it to choose the
// controller.
SWQGameplayMode& SWQGameplayController::currentGameplayMode = PerWorld(SWQGameplayMode::normal);
Ref<SWQGameplayController> SWQGameplayController::_Instance;

static SWQGameplayUIController& PlayScreen() {
  return *SWQGameplayUIController::Instance();
}

static bool Among(std::u32string_view letters, char32_t letter) {
  return letters.find(letter) != letters.npos;
}

// ---- the start ----

// A change of language loads the scene again, and that must not deal a level without its fee.
void SWQGameplayController::Init() {
  SWQDataParser& phrases = *SWQDataParser::Instance();
  if (!phrases.ResumeAcrossLanguages(currentGame) && !phrases.SetupLevel(currentGame))
    return EntryFee::ExplainNoPhrases();
  SetupEvents();
  // Comes before Begin, so that the screen starts with the tutorial letter already chosen.
  SetupTutorial();
  Begin();
  // A level that was solved earlier went to its completion in Begin, so no start is tracked for
  // it.
  if (!IsOpen()) return;
  TrackLevelStart(false);
  constexpr int kWorthTelling = 100;  // who has seen fewer expects them again
  // Letters bought or a wrong guess mark a level that is being resumed, where the message would
  // come again. Index 0 at level 150 means that the list has started over; at level 50 the message
  // stays away.
  const bool isFresh = currentGame.lettersPurchased.empty() && !currentGame.judgedWrong;
  if (isFresh && currentGame.levelIndex == 0 && MetaGame().PlayerLevel() > kWorthTelling)
    TellOfNewRound();
}

void SWQGameplayController::TellOfNewRound() {
  WGMessagePopup::TellIn(
      MetaGame().ShowPanelryMonolith<WGMessagePopup>(),
      Localization::Localize("swq_new_round_upper", "WELL SAID!"),
      Localization::Localize("swq_new_round",
                             "You have played every phrase! Now they begin again."));
}

// One that was solved before the game was left has raised the level already.
void SWQGameplayController::Begin() {
  phase_ = currentGame.AllConfirmed() ? Phase::kSolved : Phase::kOpen;
  PlayScreen().StartGameplay(currentGame);
  // Goes past CheckAnswer and OnSolved, which would raise the level and store the prizes a second
  // time.
  if (!IsOpen()) return ProcessLevelComplete(true);
  TellWhenOutOfTokens();  // it may have been left like that
  if (currentGame.judgedWrong) PlayScreen().OnIncorrectAnswerSubmitted();
}

void SWQGameplayController::SetupEvents() {
  if (WordGameEventsController::Instance() && WordGameEventsController::EventsEnabled())
    WordGameEventsController::InjectEventsTrackingData(currentGame.associatedEvents, false);
}

bool SWQGameplayController::IsKeyboardTutorial() const {
  return MetaGame().PlayerLevel() == 1;
}

bool SWQGameplayController::IsTokenFeatureTutorial() const {
  return MetaGame().PlayerLevel() == 2;
}

void SWQGameplayController::SetupTutorial() {
  if (IsTokenFeatureTutorial())
    tutorialActionOnCorrectLetterGuessed = [](char32_t) { PlayScreen().ShowSolveButtonTutorial(); };
  if (!IsKeyboardTutorial()) return;
  // The space stands for "no letter guessed yet" and forces a first choice.
  SetupKeyboardTutorial(U' ');
  tutorialActionOnCorrectLetterGuessed = {this, &SWQGameplayController::SetupKeyboardTutorial};
}

void SWQGameplayController::SetupKeyboardTutorial(char32_t letter) {
  // Another right letter does not move the tutorial on; the one it points at has to be guessed.
  if (letter != U' ' && letter != currentGame.currentTutorialLetter) return;
  // Buy records the letter before it calls this, so the letter just guessed is no longer among the
  // missing. Each missing letter is listed once, so they have equal chances.
  std::u32string missing;
  for (const char32_t c : currentGame.phraseSlotCorrectValueNormalized())
    if (SWQKeyboard::IsLetter(c) && !Among(currentGame.lettersPurchased, c) && !Among(missing, c))
      missing += c;
  if (!missing.empty()) currentGame.currentTutorialLetter = Random().Pick(missing);
}

// ---- keys ----

void SWQGameplayController::OnLetterPressed(char32_t letter) {
  if (!IsOpen()) return;
  // Buying picks its own sound by the result, so it gets none here.
  if (solveMode_ || letter == SWQKeyboard::KEY_QUIT) PlaySound("KeyboardStandard");

  if (letter == SWQKeyboard::KEY_QUIT) {
    SolveModeExit(true);
    PlayScreen().AbortLevel();
  } else if (solveMode_) {
    Type(letter);
  } else if (SWQKeyboard::IsLetter(letter)) {
    // Returns before Refresh, as nothing has changed that needs showing or saving.
    if (currentGame.tokensRemaining < SWQEcon::Get().CostOf(letter))
      return PlaySound("KeyboardNegative");
    Buy(letter);
  }
  Refresh();
}

// Does not check the price: the caller must have made sure that the tokens suffice, or they go
// below zero. A letter that the phrase lacks is charged too.
void SWQGameplayController::Buy(char32_t letter) {
  const SWQEcon& econ = SWQEcon::Get();
  currentGame.tokensRemaining -= econ.CostOf(letter);
  currentGame.lettersPurchased += letter;
  ++(SWQKeyboard::IsVowel(letter) ? currentGame.vowelsPurchased : currentGame.consonantsPurchased);

  if (currentGame.Reveal(letter).empty()) {
    PlaySound("KeyboardNegative");
  } else {
    PlaySound("KeyboardStandard");
    tutorialActionOnCorrectLetterGuessed(letter);
    // The purchase finished the phrase, so a warning about tokens would be out of place.
    if (CheckAnswer(true)) return;
  }
  TellWhenOutOfTokens();
}

void SWQGameplayController::TellWhenOutOfTokens() {
  // Of 26 letters, 5 are vowels. Once 21 consonants are bought only vowels are left, so their
  // price decides. Tokens equal to the price still suffice: with a price of 3, the warning comes
  // at 2.
  constexpr int kConsonants = 21;
  const SWQEcon& econ = SWQEcon::Get();
  const int cheapest =
      currentGame.consonantsPurchased < kConsonants ? econ.consonantCost : econ.VowelCost();
  if (currentGame.tokensRemaining < cheapest) OnOutOfTokens();
}

void SWQGameplayController::Type(char32_t key) {
  // Letters go into the first blank slot, so the last unconfirmed one is the newest.
  const int typedLast = currentGame.Last(Unconfirmed);
  if (key == SWQKeyboard::KEY_BACKSPACE && typedLast >= 0) {
    currentGame.Clear(caret_ = typedLast);
  } else if (SWQKeyboard::IsLetter(key) && caret_ >= 0) {
    currentGame.Type(caret_, key);
    // -1 once no slot is blank, and further letters are ignored until Backspace. With Blank,
    // Confirmed, Blank the caret goes from 0 to 2 to -1, and Backspace brings it back to 2.
    caret_ = currentGame.First(Blank);
  }
}

void SWQGameplayController::Refresh() {
  PlayScreen().UpdateGameplayState(currentGame);
  Save();
}

// ---- solve mode ----

void SWQGameplayController::SolveModeEnter(bool resetAnyUnconfirmedSlots) {
  if (solveMode_ || !IsOpen()) return;
  solveMode_ = true;
  if (resetAnyUnconfirmedSlots) ResetAnyUnconfirmedLetters();
  // Must follow the reset, which can open blanks further to the front.
  caret_ = currentGame.First(Blank);
  OnSolveModeToggled(true);
}

void SWQGameplayController::SolveModeExit(bool removePlayerEntries) {
  if (!solveMode_) return;
  caret_ = -1;
  solveMode_ = false;
  if (removePlayerEntries) ResetAnyUnconfirmedLetters();
  OnSolveModeToggled(false);
}

void SWQGameplayController::ResetAnyUnconfirmedLetters() {
  // Clear makes the slot Blank, so the next search finds another one and the loop ends.
  for (int slot; (slot = currentGame.First(Unconfirmed)) >= 0;) currentGame.Clear(slot);
  Refresh();
}

// Judges the letters on display. After a purchase or a hint the flag is true, so an unfinished
// phrase passes without being reported as wrong. With false, a wrong answer reaches
// OnAnswerSubmitted as well.
bool SWQGameplayController::CheckAnswer(bool triggerCallbackOnlyOnCorrect) {
  if (!IsOpen()) return false;
  const bool correct = currentGame.IsCurrentDisplayCorrectAnswer();
  SolveModeExit(false);
  if (!correct && triggerCallbackOnlyOnCorrect) return false;
  if (correct) {
    // Set before the rewards, so that a further call stops at IsOpen and cannot win the level
    // twice.
    phase_ = Phase::kSolved;
    currentGame.RevealAll();  // typed letters get their accents
    OnSolved();
  }
  Refresh();
  OnAnswerSubmitted(correct);
  return correct;
}

void SWQGameplayController::OnSolved() {
  // Must come before KeepPrizes, whose chest counts these stars. With 12 tokens left, 5 event
  // stars and a multiplier of 3, the total is 5 + 12 * 3 = 41.
  currentGame.starsEarned = currentGame.tokensRemaining;
  MetaGame().SetPlayerLevel(MetaGame().PlayerLevel() + 1);
  KeepPrizes();
  // An event may end during the celebration.
  if (auto* const events = WordGameEventsController::Instance()) events->OnLevelComplete(1);
}

// ---- power-ups ----

std::vector<int> SWQGameplayController::DoPowerupHint() {
  std::u32string open;  // a letter once for each of its slots
  // Typed letters count as open, so a hint may replace them. With three open slots of E and one of
  // T, E comes up three times in four.
  for (size_t slot = 0; slot < currentGame.phraseSlotState.size(); ++slot)
    if (currentGame.phraseSlotState[slot] != Confirmed)
      open += currentGame.phraseSlotCorrectValueNormalized()[slot];
  if (open.empty() || !IsOpen()) return {};

  const char32_t letter = Random().Pick(open);
  // Recorded as purchased though no tokens are taken, so that UselessKeys and the keyboard
  // tutorial pass it over.
  currentGame.lettersPurchased += letter;
  const std::vector<int> slots = currentGame.Reveal(letter);
  ++currentGame.hintsUsed;
  // Has to run before CheckAnswer: if the hint solves the phrase, the player's level goes up, and
  // the comparison could come out differently.
  Prefs::UsedHint(MetaGame().PlayerLevel() <= SWQEcon::Get().PowerupHintFreeUsageLevelLimit());
  App::Tracker()->track(Events::HINT_USED);
  App::Tracker()->track(
      Format("{0}_{1}", Events::HINT_USED, App::Player()->properties->LifetimeHints));
  // On a right answer CheckAnswer has refreshed already.
  if (!CheckAnswer(true)) Refresh();
  return slots;
}

// Leaves out keys that were bought or removed before, so a second removal does not spend itself on
// them.
std::u32string SWQGameplayController::UselessKeys() const {
  std::u32string useless;
  for (const std::u32string_view row : SWQKeyboard::LettersPerRow)
    for (const char32_t key : row)
      if (SWQKeyboard::IsLetter(key) && !currentGame.Holds(key) &&
          !Among(currentGame.lettersPurchased, key) &&
          !Among(currentGame.lettersPowerupRemoved, key))
        useless += key;
  return useless;
}

bool SWQGameplayController::DoPowerupRemove() {
  std::u32string useless = UselessKeys();
  if (useless.empty() || !IsOpen()) return false;

  Random().Shuffle(useless);
  // The shuffle makes the front part a random choice. substr stops at the end, so with 2 keys left
  // and a quantity of 4, both go.
  currentGame.lettersPowerupRemoved += useless.substr(0, SWQEcon::Get().PowerupRemoveQty());
  ++currentGame.removesUsed;
  Refresh();
  return true;
}

// ---- the end ----

void SWQGameplayController::ProcessLevelComplete(bool success) {
  auto* const events = WordGameEventsController::Instance();
  // The flag is saved, so a won level that is resumed is not counted again. For a win, OnSolved
  // has already called OnLevelComplete(1).
  if (events && !currentGame.countedByEvents)
    success ? events->OnCategoryComplete() : events->OnLevelComplete(0);
  if (!success) {
    // Saved so that Begin can show the failure again after a restart.
    currentGame.judgedWrong = true;
    Save();
    return PlayScreen().OnIncorrectAnswerSubmitted();
  }
  currentGame.countedByEvents = true;
  // Saved before the popup opens, since the game may be left while it is showing.
  Save();
  MetaGame().ShowPanelryMonolith<SWQLevelCompletePopup>();
}

void SWQGameplayController::RevealAnswer() {
  GiveUp();
  PlayScreen().ShowLevelFail("Incorrect Guess");
}

void SWQGameplayController::GiveUp() {
  // The phase comes first: from here on Save does nothing, so the Refresh below updates the screen
  // without bringing the dropped save back.
  phase_ = Phase::kOver;
  UpdateGameSave(nullptr);
  currentGame.RevealAll();  // whoever gives up wants to know it, too
  // Makes RewardMultiPicked return without paying.
  currentGame.hasCollectedChest = true;
  Refresh();
}

// Takes a copy of the game, so that a multiplier can be tried without changing the real one. With
// 50 coins, 8 tokens and a multiplier of 3, the chest holds 50 + 8 * 3 = 74 coins.
static WonPrize ChestOf(SWQGameplayState game, int multiplier) {
  game.rewardMultiplier = multiplier;
  // KeepPrizes recognises chests by this prefix, so the two must stay in step.
  WonPrize chest{.id = Concat(SWQDataParser::kChestOf, SWQDataParser::Instance()->SetUpKey()),
                 .wonIn = Localization::Localize("swq_rewards_upper", "YOUR REWARDS"),
                 .source = "Level Complete",
                 .sources = {{"golden_won", "Gameplay"}},
                 .offeredUntil = DateTime::Latest()};
  chest.Add("credits", game.GetTotalCoinReward());
  chest.Add("golden_won", game.GetTotalStarReward());
  return chest;
}

// Chest and gift wait for this level to offer them. Where another device's save takes its place, or
// he goes on in another language, the lobby does, and the chest holds what its cards bring on
// average.
void SWQGameplayController::KeepPrizes() {
  // Fixes the amount, which Serialize then writes with the level.
  currentGame.wonCoins = currentGame.LevelCoins();
  const std::vector<int> cards = SWQEcon::Get().GetChestRewardMultiplier(currentGame.chestType);
  const int sum = std::accumulate(cards.begin(), cards.end(), 0);
  // Whole-number division: cards of 2, 3 and 5 sum to 10 and give 3. There must be at least one
  // card.
  const WonPrize chest = ChestOf(currentGame, sum / static_cast<int>(cards.size()));
  // Hands over chests still on offer from before. The new one is kept after this loop, so it is
  // not handed over with them.
  for (const WonPrize& other : Winnings::All())
    if (other.id.starts_with(SWQDataParser::kChestOf) &&
        other.offeredUntil > DateTimeCheat::UtcNow())
      Winnings::HandOver(other.id);
  if (!currentGame.hasCollectedChest) Winnings::Keep(chest);
  ChapterGift::Win();
  SWQDataParser::Instance()->Entry().End();
}

void SWQGameplayController::RewardMultiPicked(int multiplier) {
  // Sets the flag and returns its old value in one step, so a second pick pays nothing.
  if (std::exchange(currentGame.hasCollectedChest, true)) return;
  // Stores the picked multiplier in the game too, since the save and the tracking read it there.
  const WonPrize chest = ChestOf(currentGame, currentGame.rewardMultiplier = multiplier);
  Winnings::Pay(chest);
  // Records the payment first, for the save stays if a chapter gift is still due.
  Save();
  ForgetOncePaid();
}

// ---- the saved game ----

void SWQGameplayController::UpdateGameSave(const SWQGameplayState* updatedData) {
  SWQDataParser::Instance()->UpdateSavedLevel(updatedData);
}

void SWQGameplayController::Save() {
  // Once the phase is kOver, a late Refresh must not bring the dropped save back.
  if (phase_ != Phase::kOver) UpdateGameSave(&currentGame);
}

void SWQGameplayController::ForgetOncePaid() {
  // While a gift is due this does nothing, so it has to be called again after the gift.
  if (phase_ != Phase::kSolved || !currentGame.hasCollectedChest || ChapterGift::Due()) return;
  phase_ = Phase::kOver;
  UpdateGameSave(nullptr);
}

// ---- tracking ----

static void AddActiveEvents(Json& facts, const SWQGameplayState& game) {
  if (!game.associatedEvents.empty()) facts.Set("Active Events", game.associatedEvents);
}

void SWQGameplayController::TrackLevelStart(bool daily) const {
  Json facts = Json().Set("Daily Phrases", daily).Set("Phrase ID ", currentGame.levelData.id);
  AddActiveEvents(facts, currentGame);
  App::Tracker()->track(Events::WG_LEVEL_START, facts);
}

void SWQGameplayController::TrackLevelComplete(bool isSuccess, std::string_view failReason) {
  if (!isSuccess) SWQDataParser::SetInitialLevelOffset(SWQDataParser::InitialLevelOffset() + 1);
  // The daily phrase leaves the player's success rate alone.
  if (currentGameplayMode == SWQGameplayMode::normal)
    SWQPlayer::Instance()->TrackLevelCompleteSuccessRate(isSuccess);
  App::Tracker()->track(Events::WG_LEVEL_COMPLETE,
                        GatherLevelCompleteTrackingData(isSuccess, failReason));
  // Levels 1 to 9 are tracked one by one, then every tenth: 7 and 20 are, 23 is not.
  if (const int level = MetaGame().PlayerLevel(); level <= 9 || level % 10 == 0)
    App::Tracker()->track(Concat(Events::LEVEL_REACHED, "_", level));
}

Json SWQGameplayController::GatherLevelCompleteTrackingData(bool isSuccess,
                                                            std::string_view failReason) const {
  Json facts;
  facts.Set("Consonants Purchased", currentGame.consonantsPurchased)
      .Set("Vowels Purchased", currentGame.vowelsPurchased)
      .Set("Unused Token Balance", currentGame.tokensRemaining)
      .Set("Multiplier Awarded", currentGame.rewardMultiplier)
      .Set("Hints Used", currentGame.hintsUsed)
      .Set("Remove Hints Used", currentGame.removesUsed)
      .Set("Phrase ID", currentGame.levelData.id);
  isSuccess ? facts.Set("Level Success", true) : facts.Set("Level Failed", failReason);
  if (auto* const events = WordGameEventsController::Instance())
    events->AppendLevelCompleteData(facts);
  AddActiveEvents(facts, currentGame);
  return facts;
}

// ---- for the debug panel ----

void SWQGameplayController::Hack_CompleteLevel() {
  // With the right letters on display, CheckAnswer takes the usual path of a win.
  currentGame.RevealAll();
  CheckAnswer(false);
}

void SWQGameplayController::Hack_CompleteChapter() {
  const int level = MetaGame().PlayerLevel(), length = ChapterGift::chapterLength();
  // Stops one short of the next multiple of the length, as the win adds the last level. With a
  // length of 10, level 23 becomes 29 and the win makes it 30.
  MetaGame().SetPlayerLevel(level + length - 1 - level % length);
  Hack_CompleteLevel();
}

void SWQGameplayController::Hack_RestartLevel() {
  // Set first, so that nothing saves the level again before the scene is reloaded and Init sets it
  // up anew.
  phase_ = Phase::kOver;
  UpdateGameSave(nullptr);
  MetaGame().LoadScene(MetaGame().getActiveSceneType(), false);
}

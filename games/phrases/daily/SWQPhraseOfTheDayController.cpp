/*
 * Runs the daily phrases: who may play, which phrase comes, what it pays and when a reminder is
 * set. Play chooses the qotd mode and loads the game, where SetupLevel takes up the saved phrase
 * or draws a new one. CountAnswer books the result and CompleteQuestion shows it; then
 * StartNextQOTDQuestion loads the bonus phrase or Complete goes back to the lobby. Status carries
 * the progress and the phrase from scene to scene, and a progress of maxPOTDLevels means that the
 * day is over.
 */
#include "games/phrases/daily/SWQPhraseOfTheDayController.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "games/phrases/daily/DailyPopups.h"
#include "games/phrases/level/SWQDataParser.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/play/SWQGameplayController.h"

#include <algorithm>

DESCRIBE(SWQPhraseOfTheDayController, Component) {}
static const GameManager<SWQPhraseOfTheDayController> phraseOfTheDayManager(
    kPhrases, "SWQPhraseOfTheDayController", 40);

static constexpr std::string_view kSource = "Daily Phrases";
static const JoinedSetting playedPhrases(SWQPhraseOfTheDayController::LEVEL_PROGRESS_KEY,
                                         JoinedSetting::AllOfBoth);

static SWQGameplayState PhraseIn(const std::string& savedGame) {
  SWQGameplayState game;
  if (!savedGame.empty()) SWQGameplayState::Deserialize(savedGame, game);
  return game;
}

static int HelpIn(const SWQGameplayState& phrase) {
  return phrase.hintsUsed + phrase.removesUsed;
}

void SWQPhraseOfTheDayController::InitKestrelSingleton() {
  Status.LoadFromJSON();
  SceneDictator::Instance()->OnSceneLoaded.Add(this, [this](SceneType scene) {
    if (scene != SceneType::Lobby) return;
    // Reaching the lobby ends the play, whichever way led there. The mode goes back to normal so
    // that the next level is not taken for a daily phrase; progress and saved phrase stay.
    Status.playing = false;
    SWQGameplayController::currentGameplayMode = SWQGameplayMode::normal;
    // When two devices' saves are joined, the phrase of one may come to the payments of the other:
    // those that are not in it come back.
    help.GiveBack({0, CurrencyType::gems}, PhraseIn(Status.savedLevelData).gemTransactionsMade);
  });
}

bool SWQPhraseOfTheDayController::IsFeatureEnabled() {
  // A negative unlock level turns the feature off, and it is offered only while the language is
  // English.
  return SWQEcon::Get().qotdUnlockLevel >= 0 && MetaGame().GetCurrentLanguage() == "en";
}

bool SWQPhraseOfTheDayController::DoneToday() {
  // The progress alone would not do: it is reset only in Play, so yesterday's full count is still
  // there today.
  return Status.PlayedToday() && Status.qotdProgress >= maxPOTDLevels;
}

bool SWQPhraseOfTheDayController::IsEligible() {
  return IsFeatureEnabled() && App::Player()->level() >= SWQEcon::Get().qotdUnlockLevel &&
         !DoneToday();
}

bool SWQPhraseOfTheDayController::IsPlaying() {
  return Instance() && Instance()->Status.IsPlaying();
}

// ---- the run ----

void SWQPhraseOfTheDayController::Play() {
  // Set before the scene is loaded, so the game finds the mode in place when it starts.
  SWQGameplayController::currentGameplayMode = SWQGameplayMode::qotd;
  if (!Status.PlayedToday()) {
    Status.qotdProgress = 0;
    // One with help in it waits for the player, and is the first of the new day.
    if (HelpIn(PhraseIn(Status.savedLevelData)) == 0) Status.savedLevelData.clear();
  }
  Status.Begin();
  MetaGame().LoadScene(SceneType::Game, false);
}

bool SWQPhraseOfTheDayController::SetupLevel(SWQGameplayState& newGame) {
  // The saved phrase is used only if it can be read and is still found in the list. Otherwise
  // newGame is overwritten as a whole further down.
  if (!Status.savedLevelData.empty() &&
      SWQGameplayState::Deserialize(Status.savedLevelData, newGame) &&
      newGame.FindAgain(SWQDataParser::LoadQOTDLevelData()))
    return true;

  int index = -1;
  const std::optional<SWQLevelObject> level = GetNextSWQQOTDLevel(index);
  if (!level) return false;
  const SWQEcon& econ = SWQEcon::Get();
  const SWQQOTDPhrase& terms =
      Status.qotdProgress < 1 ? econ.QotdNormalReward : econ.QotdBonusReward;
  newGame = SWQGameplayState::Of(*level, index, terms.tokensAmount);
  // Saved at once, because the draw has already marked the phrase as played: a player who leaves
  // now gets the same one back.
  UpdateSavedGame(&newGame);
  return true;
}

std::optional<SWQLevelObject> SWQPhraseOfTheDayController::GetNextSWQQOTDLevel(int& definedIndex) {
  const SWQDataParser::List list = SWQDataParser::LoadQOTDLevelData();
  if (list.empty()) {
    Log::Error("zero available QOTD levels, this should never happen");
    return {};
  }
  // An index inside the list gets that phrase and marks nothing as played. SetupLevel passes -1,
  // which leads to a draw.
  if (definedIndex >= 0 && definedIndex < std::ssize(list)) return list[definedIndex];

  Json played = CKeystash::GetJson(LEVEL_PROGRESS_KEY);
  // Anything but an array is replaced by an empty one, so that counting and adding work.
  if (!played.IsArray()) played = Json::EmptyArray();
  std::vector<int> fresh;
  const auto gather = [&] {
    for (int index = 0; index < std::ssize(list); ++index)
      if (std::ranges::count(played, Json(index)) == 0) fresh.push_back(index);
  };
  gather();
  if (fresh.empty()) {  // all over again, but not with the one that has just been played
    // With three phrases and [2, 0, 1] played, only 1 is kept and the draw is between 0 and 2. A
    // list of one keeps nothing, or there would be nothing to draw. The last element exists, since
    // the list is not empty and all of it was found in played.
    const Json last = played[played.size() - 1];
    played = Json::EmptyArray();
    if (list.size() > 1) played.Add(last);
    gather();
  }
  definedIndex = Random().Pick(fresh);
  // Written down at the draw and not at the answer, so a phrase that is given up does not come
  // again in this round.
  CKeystash::SetJson(LEVEL_PROGRESS_KEY, played.Add(definedIndex));
  return list[definedIndex];
}

void SWQPhraseOfTheDayController::UpdateSavedGame(const SWQGameplayState* state) {
  // Null clears the phrase in memory only; writing that down is left to a later save.
  Status.savedLevelData = state ? state->Serialize() : "";
  if (state) Status.SaveToJSON();
}

void SWQPhraseOfTheDayController::HelpHasCost(const Price& price) {
  SWQGameplayState& game = SWQGameplayController::Instance()->currentGame;
  // The payment is noted in the game, which is saved straight away, so that the phrase and its
  // payments stay together for the comparison made in the lobby.
  game.gemTransactionsMade.Add(help.HasCost(price));
  UpdateSavedGame(&game);
}

void SWQPhraseOfTheDayController::CountAnswer(bool correctAnswer) {
  help.End();
  // A right answer moves one step on, while a wrong one jumps to the end and closes the day. This
  // must come before CollectReward, because GetReward reads the progress.
  Status.qotdProgress = correctAnswer ? Status.qotdProgress + 1 : maxPOTDLevels;
  Status.savedLevelData.clear();
  Status.SaveToJSON();
  if (correctAnswer) CollectReward();
}

void SWQPhraseOfTheDayController::CompleteQuestion(bool correctAnswer) {
  if (correctAnswer)
    MetaGame().ShowPanelryMonolith<SWQPhraseOfTheDayRewardPopup>();
  else
    MetaGame().ShowPanelryMonolith<SWQQotdIncorrectPopup>();
  SWQGameplayController::Instance()->TrackLevelComplete(correctAnswer, "Incorrect Guess");
  CheckLPN();
}

SWQQOTDPhrase SWQPhraseOfTheDayController::GetReward() const {
  // Asked after the answer has been counted, so 1 stands for the first phrase and pays the normal
  // reward, and 2 pays the bonus. SetupLevel runs before the answer and therefore draws its line
  // one lower.
  return Status.qotdProgress > 1 ? SWQEcon::Get().QotdBonusReward : SWQEcon::Get().QotdNormalReward;
}

void SWQPhraseOfTheDayController::CollectReward() const {
  const SWQQOTDPhrase reward = GetReward();
  // Named, so that it lives until Give has returned; a temporary would be gone before the reward
  // is given.
  const Ledger::Once once(Ledger::OfToday("daily phrases"));
  Rewards::Give(reward.rewardType == SWQQOTDPhrase::COIN ? "credits" : "gems_won",
                reward.rewardAmount, {kSource});
}

void SWQPhraseOfTheDayController::StartNextQOTDQuestion() {
  // The mode and the playing status stay as they are, so the loaded scene goes on with the daily
  // run.
  MetaGame().LoadScene(SceneType::Game, true);
}

void SWQPhraseOfTheDayController::Complete() {
  Status.playing = false;
  // Counts the run as full even if it ends before the bonus phrase.
  Status.qotdProgress = maxPOTDLevels;
  Status.SaveToJSON();
  MetaGame().LoadScene(SceneType::Lobby, false);
}

// ---- the reminder ----

void SWQPhraseOfTheDayController::CheckLPN() {
  const DateTime today = DateTimeCheat::Today(), time = SWQQotdStatus::ReminderTime();
  // Once the reminder time has passed there is nothing left to set or to cancel.
  if (DateTimeCheat::Now() >= time) return;
  if (DoneToday() || !IsFeatureEnabled()) {
    if (CompanyDevices::CompanyDevice())
      Log::Info("Killing LPN due to completing QOTD before LPN trigger time, or to the language");
    return SWQQotdStatus::CancelReminder();
  }
  // The kept date is looked over first: one ahead of today would pass the >= below and hold the
  // reminder back until that day.
  if (TrueTime::MendKept(Status.LastLPNSetupTime, today)) Status.SaveToJSON();
  // A reminder already set today is not set again, however often this is called.
  if (!IsEligible() || Status.LastLPNSetupTime.date() >= today) return;
  SWQQotdStatus::Remind(time, "Daily Phrases", "Daily Phrases are now available!", "daily_phrases");
  Status.LastLPNSetupTime = today;
  Status.SaveToJSON();
}

#include "words/challenge/WGChallengeWordsManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "words/board/BoardHooks.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/GameLevel.h"

using Manager = WGChallengeWordsManager;

static const GameManager<Manager> manager(kWordGames, "ChallengeWords", 40);

static int PlayerLevel() {
  return App::Player()->level();
}

// ---- what others ask and tell ----

static const Step settled(kWordGames, FlowHooks::Get().levelCompleted, FlowHooks::kChallengeWords,
                          [](MainController&) {
                            if (Manager::Instance()) Manager::Instance()->OnLevelComplete();
                          });

static const Step jumped(kWordGames, BehaviorHooks::Get().levelChangedByHand, 10, [] {
  if (Manager::Instance()) Manager::Instance()->Hack_OnLevelChanged();
});

static const Step occupied(kWordGames, BoardHooks::Get().occupiedLines, BoardHooks::kChallengeWord,
                           [](const WordRegionBase&, std::vector<int>& lines) {
                             Manager* const words = Manager::Instance();
                             if (words && words->IsPlaying())
                               lines.push_back(words->progress.WordIndex());
                           });

static void AddFact(Json& facts) {
  if (const Manager* const words = Manager::Instance())
    facts.Set("Challenge Word", Manager::IsFeatureUnlocked() && words->IsChallengeLevel());
}
static const Step start(kWordGames, FlowHooks::Get().levelStartFacts, FlowHooks::kChallengeWord,
                        AddFact);
static const Step end(kWordGames, FlowHooks::Get().levelCompleteFacts, FlowHooks::kChallengeWord,
                      AddFact);

// ---- stored ----

static constexpr std::string_view kLevel = "Words_Level_Key", kWordIndex = "Word_Index_Key";

static std::string Key() {
  return Concat("ChallengeWordsProgress", App::Game());
}

void Manager::ChallengeWordsProgress::Read() {
  if (inited) return;
  const std::string text = Prefs::GetString(Key());
  if (text.empty()) return;
  const Json stored = Json::Parse(text).value_or(Json());
  if (stored.Has(kLevel)) _level = stored[kLevel].Int();
  if (stored.Has(kWordIndex)) _wordIndex = stored[kWordIndex].Int();
  inited = true;
}

void Manager::ChallengeWordsProgress::Store() {
  Json record;
  record.Set(kLevel, _level).Set(kWordIndex, _wordIndex);
  Prefs::SetString(Key(), record.Write());
  PrefsSerializationManager::SaveKeystash();
}

int Manager::ChallengeWordsProgress::Level() {
  Read();
  return _level;
}

int Manager::ChallengeWordsProgress::WordIndex() {
  Read();
  return _wordIndex;
}

void Manager::ChallengeWordsProgress::SetLevel(int level) {
  Read();
  _level = level;
  Store();
}

void Manager::ChallengeWordsProgress::SetWordIndex(int index) {
  Read();
  _wordIndex = index;
  Store();
}

// ---- which level ----

bool Manager::IsFeatureUnlocked() {
  return GameEcon::IsEnabledAndLevelMet(PlayerLevel(),
                                        App::getGameEcon()->ChallengeWordsUnlockLevel);
}

bool Manager::IsPlaying() {
  return (progress.Level() == PlayerLevel() || QAHACK_forceThisLevel) && progress.WordIndex() != -1;
}

void Manager::InitKestrelSingleton() {
  hasShown_ = Prefs::GetInt(HAS_SHOW_CHALLEHGE_FTU_KEY) != 0;
  CheckProgressLevel();
}

// A challenge that was left behind is over.
void Manager::CheckProgressLevel() {
  if (!IsFeatureUnlocked() || progress.Level() >= PlayerLevel()) return;
  progress.SetLevel(PlayerLevel());
  progress.SetWordIndex(-1);
}

void Manager::OnLevelLoaded(const GameLevel& level) {
  CheckProgressLevel();
  isChallengeLevel_ = Decide();
  if (isChallengeLevel_) SetProgressWordIndex(level.challengeWord);
}

bool Manager::Decide() {
  if (QAHACK_forceThisLevel) return true;
  if (progress.Level() != PlayerLevel()) return false;
  // One in play stays; the first of all is certain.
  if (progress.WordIndex() != -1 || !hasShown_) return true;
  if (App::getGameEcon()->ChallengeWordsWordChance >= Random().Below(100)) return true;
  progress.SetLevel(PlayerLevel() + 1);
  return false;
}

void Manager::SetProgressWordIndex(const std::string& word) {
  int index = -1;
  const std::vector<Ref<LineWord>>& lines = WordRegion::instance()->lines;
  for (size_t i = 0; i < lines.size(); ++i)
    if (lines[i]->answer == word) index = static_cast<int>(i);
  progress.SetWordIndex(index);
  isChallengeLevel_ = index != -1;
  QAHACK_lastLoadedLevelChallengeword =
      isChallengeLevel_ ? word : Concat("level does not contain: ", word);
}

void Manager::CompleteChallenge() {
  progress.SetLevel(PlayerLevel() + App::getGameEcon()->ChallengeWordsLevelCooldown);
  progress.SetWordIndex(-1);
}

void Manager::FinishFTUX() {
  hasShown_ = true;
  Prefs::SetInt(HAS_SHOW_CHALLEHGE_FTU_KEY, 1);
}

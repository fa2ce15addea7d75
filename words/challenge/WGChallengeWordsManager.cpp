/*
 * Keeps two stored numbers, the player level at which a challenge word may come next and the board
 * line that holds it, and moves them on as levels load and words are won. OnLevelLoaded brings a
 * stale level up to date, lets Decide choose, then looks for the word's line on the board. The
 * static steps connect this to the level flow, the board and the reported facts; each asks for the
 * instance first, because it may be null.
 */
#include "words/challenge/WGChallengeWordsManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/econ/GameEcon.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "words/board/BoardHooks.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/challenge/ChallengeWordsEcon.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/GameLevel.h"

static const GameManager<WGChallengeWordsManager> challengeWordsManager(kWordGames,
                                                                        "ChallengeWords", 40);

// ---- what others ask and tell ----

static const Step settled(kWordGames, FlowHooks::Get().levelCompleted, 20, [](MainController&) {
  if (WGChallengeWordsManager::Instance()) WGChallengeWordsManager::Instance()->OnLevelComplete();
});

// Without the reset a jump backwards would leave the stored level ahead: with 43 stored and the
// player put back to 10, no word could come before 43. From 0, the next CheckProgressLevel of an
// unlocked feature raises it to the player's level and drops the old line.
static const Step jumped(kWordGames, BehaviorHooks::Get().levelChangedByHand, 10, [] {
  if (WGChallengeWordsManager::Instance())
    WGChallengeWordsManager::Instance()->Hack_OnLevelChanged();
});

static const Step occupied(kWordGames, BoardHooks::Get().occupiedLines, 40,
                           [](const WordRegionBase&, std::vector<int>& lines) {
                             WGChallengeWordsManager* const words =
                                 WGChallengeWordsManager::Instance();
                             // IsPlaying rules out an index of -1, so that value never gets into
                             // the list.
                             if (words && words->IsPlaying())
                               lines.push_back(words->progress.WordIndex());
                           });

static void AddFact(Json& facts) {
  if (const WGChallengeWordsManager* const words = WGChallengeWordsManager::Instance())
    facts.Set("Challenge Word",
              WGChallengeWordsManager::IsFeatureUnlocked() && words->IsChallengeLevel());
}
static const Step start(kWordGames, FlowHooks::Get().levelStartFacts, 110, AddFact);
static const Step end(kWordGames, FlowHooks::Get().levelCompleteFacts, 110, AddFact);

// ---- stored ----

static constexpr std::string_view kChallengeWordsLevel = "Words_Level_Key",
                                  kWordIndex = "Word_Index_Key";

static std::string Key() {
  return Concat("ChallengeWordsProgress", App::Game());
}

void WGChallengeWordsManager::ChallengeWordsProgress::Read() {
  if (inited) return;
  const std::string text = Prefs::GetString(Key());
  // With nothing stored, inited stays false: the defaults 0 and -1 stand, and the next call looks
  // again.
  if (text.empty()) return;
  const Json stored = Json::Parse(text).value_or(Json());
  // A key that is absent leaves its field at the default, so a partial record is still usable.
  if (stored.Has(kChallengeWordsLevel)) _level = stored[kChallengeWordsLevel].Int();
  if (stored.Has(kWordIndex)) _wordIndex = stored[kWordIndex].Int();
  inited = true;
}

void WGChallengeWordsManager::ChallengeWordsProgress::Store() {
  Json record;
  record.Set(kChallengeWordsLevel, _level).Set(kWordIndex, _wordIndex);
  Prefs::SetJson(Key(), record);
}

int WGChallengeWordsManager::ChallengeWordsProgress::Level() {
  Read();
  return _level;
}

int WGChallengeWordsManager::ChallengeWordsProgress::WordIndex() {
  Read();
  return _wordIndex;
}

void WGChallengeWordsManager::ChallengeWordsProgress::SetLevel(int level) {
  // Store writes both fields, so the stored line has to be read first; otherwise the default -1
  // would overwrite it.
  Read();
  _level = level;
  Store();
}

void WGChallengeWordsManager::ChallengeWordsProgress::SetWordIndex(int index) {
  Read();
  _wordIndex = index;
  Store();
}

// ---- which level ----

bool WGChallengeWordsManager::IsFeatureUnlocked() {
  return GameEcon::IsEnabledAndLevelMet(App::Player()->level(),
                                        ChallengeWordsEcon::Get().ChallengeWordsUnlockLevel);
}

// The debug flag replaces only the comparison of levels. An index of -1 means not playing, even
// with the flag set.
bool WGChallengeWordsManager::IsPlaying() {
  return (progress.Level() == App::Player()->level() || QAHACK_forceThisLevel) &&
         progress.WordIndex() != -1;
}

void WGChallengeWordsManager::InitKestrelSingleton() {
  hasShown_ = Prefs::GetInt(HAS_SHOW_CHALLEHGE_FTU_KEY) != 0;
  CheckProgressLevel();
}

// A challenge that was left behind is over.
void WGChallengeWordsManager::CheckProgressLevel() {
  // Only a level already passed is stale: 20 stored and 22 reached gives 22 and no line, while 23
  // stored is a cooldown still running and stays.
  if (!IsFeatureUnlocked() || progress.Level() >= App::Player()->level()) return;
  progress.SetLevel(App::Player()->level());
  progress.SetWordIndex(-1);
}

void WGChallengeWordsManager::OnLevelLoaded(const GameLevel& level) {
  // Decide asks for an equal level, so a stale one has to be raised before it runs.
  CheckProgressLevel();
  isChallengeLevel_ = Decide();
  if (isChallengeLevel_) SetProgressWordIndex(level.challengeWord);
}

bool WGChallengeWordsManager::Decide() {
  if (QAHACK_forceThisLevel) return true;
  if (progress.Level() != App::Player()->level()) return false;
  // One in play stays; the first of all is certain.
  if (progress.WordIndex() != -1 || !hasShown_) return true;
  if (ChallengeWordsEcon::Get().ChallengeWordsWordChance >= Random().Below(100)) return true;
  // A miss moves the next chance one level on, from 23 to 24, so loading level 23 again cannot
  // roll a second time.
  progress.SetLevel(App::Player()->level() + 1);
  return false;
}

void WGChallengeWordsManager::SetProgressWordIndex(const std::string& word) {
  int index = -1;
  const std::vector<Ref<LineWord>>& lines = WordRegion::instance()->lines;
  // The search does not stop at a match: if two lines have the same answer, the later one is
  // taken.
  for (size_t i = 0; i < lines.size(); ++i)
    if (lines[i]->answer == word) index = static_cast<int>(i);
  progress.SetWordIndex(index);
  // A word that is not on the board overrules the yes from Decide. The stored level is left alone,
  // only the line is -1.
  isChallengeLevel_ = index != -1;
  QAHACK_lastLoadedLevelChallengeword =
      isChallengeLevel_ ? word : Concat("level does not contain: ", word);
}

void WGChallengeWordsManager::CompleteChallenge() {
  // Won at level 20 with a cooldown of 3, the next chance comes at 23, so 21 and 22 have none.
  // Clearing the line afterwards makes IsPlaying false at once.
  progress.SetLevel(App::Player()->level() + ChallengeWordsEcon::Get().ChallengeWordsLevelCooldown);
  progress.SetWordIndex(-1);
}

void WGChallengeWordsManager::FinishFTUX() {
  // A named local, so that it lasts until the end of the function and the write to Prefs falls
  // within its lifetime.
  const Deeds::TimePasses readingIsNoDeed;
  hasShown_ = true;
  Prefs::SetInt(HAS_SHOW_CHALLEHGE_FTU_KEY, 1);
}

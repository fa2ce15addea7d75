#include "features/wordiq/WordIQManagerGameplay.h"

#include "app/SceneManagers.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "app/scenes/SceneDictator.h"
#include "engine/data/Json.h"
#include "features/wordiq/WordIQManager.h"
#include "features/wordiq/WordIQManagerUI.h"
#include "features/wordiq/WordLists.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"

using This = WordIQManagerGameplay;
static const auto described = Describe<This, Component>("WordIQManagerGameplay");
static const GameManager<This> manager(kWordGames, "WordIQGameplay", 61);
static const Step facts(kWordGames, FlowHooks::Get().levelCompleteFacts, FlowHooks::kWordIQ,
                        [](Json& curData) {
                          if (This::Instance()) This::Instance()->AppendLevelCompleteData(curData);
                        });

static constexpr char kInput[] = "iq_input", kStreak[] = "iq_streak",
                      kHighestStreak[] = "iq_highest_streak", kWords[] = "iq_input_words",
                      kSawNew[] = "iq_has_seen_new";

static bool PlayingChallenge() {
  return PlayerHooks::Get().playingDailyChallenge();
}

void This::InitKestrelSingleton() {
  if (SceneDictator* const scenes = SceneDictator::Instance())
    scenes->OnSceneLoaded.Add(this, &This::OnSceneLoaded);
}

void This::OnSceneLoaded(SceneType sceneType) {
  WordRegion* const board = sceneType == SceneType::Game ? WordRegion::instance() : nullptr;
  if (!board) return;
  board->addOnValidWordSubmittedAction(this, &This::AddValidInput);
  board->addOnInvalidWordSubmittedAction(this, &This::AddInvalidInput);
  board->addOnLevelLoadedAction(this, &This::HandleNewLevel);
  board->addOnLevelCompleteAction(this, &This::HandleLevelComplete);
}

// ---- the course of a level ----

void This::HandleNewLevel(Level level) {
  if (PlayingChallenge()) return;
  LoadGameState(WordLists::AnswersAndExtraWords(*level));
  WordIQManagerUI::Instance()->PrepNewLevel();
}

void This::AddValidInput(const std::string& validWord, bool isExtra) {
  if (PlayingChallenge()) return;
  const std::string word = ToUpper(validWord);
  ++_TotalInput;
  ++_CurrentStreak;
  _ValidWordsInput.push_back(word);
  if (WordIQManager::Instance()->IsNewWord(word))
    WordIQManagerUI::Instance()->NewWordFound(word, isExtra);
  SaveGameState();
}

void This::AddInvalidInput() {
  if (PlayingChallenge()) return;
  ++_TotalInput;
  _HighestConsecutiveValidInput = std::max(_HighestConsecutiveValidInput, _CurrentStreak);
  _CurrentStreak = 0;
  SaveGameState();
}

// In the frame in which the level is settled: score, words and level are saved together.
void This::HandleLevelComplete(Level level) {
  if (PlayingChallenge()) return;
  WordIQManager& iq = *WordIQManager::Instance();
  const int letters = static_cast<int>(LetterCount(level->baseWord()));
  const int highest = std::max(_CurrentStreak, _HighestConsecutiveValidInput);
  lastLevelGains = iq.CalculateCompletedLevelPoints(_ValidWordsInput, WordLists::Answers(*level),
                                                    letters, _TotalInput, highest);
  DebugLog(Concat("IQ POINTS GAINED: ", lastLevelGains->Total()));
  iq.SetPlayerIQ(iq.PlayerIQ() + lastLevelGains->Total());
  WordIQManagerUI::Instance()->HandleLevelCompleted(iq.PlayerIQ(), *lastLevelGains,
                                                    iq.NewWordsAmong(_ValidWordsInput));
  iq.HandleLevelCompleted(_ValidWordsInput);
  ResetLevelProgress();
}

void This::ResetLevelProgress() {
  _TotalInput = _CurrentStreak = _HighestConsecutiveValidInput = 0;
  _ValidWordsInput.clear();
  SaveGameState();
}

void This::AppendLevelCompleteData(Json& curData) const {
  if (PlayingChallenge() || !lastLevelGains) return;
  curData.Set("IQ Points Level Clear Earned", lastLevelGains->levelClearPoints);
  curData.Set("IQ Points NEWWORDS Earned", lastLevelGains->newWordsFoundPoints);
}

// ---- what is stored ----

std::string This::GetPrefPrefix() {
  return BehaviorHooks::Get().playingCategoryPack() ? "cat_" : "";
}

void This::LoadGameState(const Words& allLevelWords) {
  const std::string prefix = GetPrefPrefix();
  _TotalInput = Prefs::GetInt(prefix + kInput);
  _CurrentStreak = Prefs::GetInt(prefix + kStreak);
  _HighestConsecutiveValidInput = Prefs::GetInt(prefix + kHighestStreak);
  _ValidWordsInput =
      WordLists::FromJson(Json::Parse(Prefs::GetString(prefix + kWords, "[]")).value_or(Json()));
  _LevelFirstSawNew = Prefs::GetInt(kSawNew);
  DebugLog("LOADED: " + DebugGameplayLogic());

  const auto belongs = [&](const std::string& word) { return Holds(allLevelWords, word); };
  if (std::ranges::all_of(_ValidWordsInput, belongs)) return;
  DebugLog(Concat("Loaded answers don't match current GameLevel. GameLevel answers: \n",
                  WordLists::ToJson(allLevelWords), "\n vs Loaded answers: \n",
                  WordLists::ToJson(_ValidWordsInput)));
  ResetLevelProgress();
}

void This::SaveGameState() const {
  WriteDataToPrefs();
  PrefsSerializationManager::SaveKeystash();
  DebugLog("SAVED: " + DebugGameplayLogic());
}

void This::WriteDataToPrefs() const {
  const std::string prefix = GetPrefPrefix();
  Prefs::SetInt(prefix + kInput, _TotalInput);
  Prefs::SetInt(prefix + kStreak, _CurrentStreak);
  Prefs::SetInt(prefix + kHighestStreak, _HighestConsecutiveValidInput);
  Prefs::SetString(prefix + kWords, WordLists::ToJson(_ValidWordsInput).Write());
  Prefs::SetInt(kSawNew, _LevelFirstSawNew);
}

// ---- for the debug page ----

std::string This::DebugGameplayLogic() const {
  return Format(
      "Total Input:{0}\nCurrent Streak:{1}\nHighest Streak:{2}\nValid Input Words:\n{3}\n"
      "Level First Saw New:{4}",
      _TotalInput, _CurrentStreak, _HighestConsecutiveValidInput,
      WordLists::ToJson(_ValidWordsInput), _LevelFirstSawNew);
}

void This::DebugLog(std::string_view logString) {
  WordIQManager::DebugLog(logString);
}

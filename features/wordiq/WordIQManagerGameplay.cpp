/*
 * Counts the entries of a level as the board reports them and turns them into points when it is
 * completed. Each load of the game scene connects the handlers to its board. A new level first
 * restores the stored counts and drops them if their words do not belong to it; each entry then
 * updates and stores them. Completion hands the counts to WordIQManager, passes the result to
 * WordIQManagerUI and clears them, while the gains stay for the level's tracking data.
 */
#include "features/wordiq/WordIQManagerGameplay.h"

#include "app/SceneManagers.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "engine/data/Json.h"
#include "features/wordiq/WordIQManager.h"
#include "features/wordiq/WordIQManagerUI.h"
#include "features/wordiq/WordLists.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"

DESCRIBE(WordIQManagerGameplay, Component) {}
static const GameManager<WordIQManagerGameplay> wordIQManagerGameplayManager(kWordGames,
                                                                             "WordIQGameplay", 61);
static const Step facts(kWordGames, FlowHooks::Get().levelCompleteFacts, 10, [](Json& curData) {
  if (WordIQManagerGameplay::Instance())
    WordIQManagerGameplay::Instance()->AppendLevelCompleteData(curData);
});

static constexpr char kInput[] = "iq_input", kStreak[] = "iq_streak",
                      kHighestStreak[] = "iq_highest_streak", kWords[] = "iq_input_words",
                      kSawNew[] = "iq_has_seen_new";

static bool PlayingChallenge() {
  return PlayerHooks::Get().playingDailyChallenge();
}

void WordIQManagerGameplay::InitKestrelSingleton() {
  if (SceneDictator* const scenes = SceneDictator::Instance())
    scenes->OnSceneLoaded.Add(this, &WordIQManagerGameplay::OnSceneLoaded);
}

void WordIQManagerGameplay::OnSceneLoaded(SceneType sceneType) {
  // Scenes other than the game leave this null, and nothing is connected.
  WordRegion* const board = sceneType == SceneType::Game ? WordRegion::instance() : nullptr;
  if (!board) return;
  board->addOnValidWordSubmittedAction(this, &WordIQManagerGameplay::AddValidInput);
  board->addOnInvalidWordSubmittedAction(this, &WordIQManagerGameplay::AddInvalidInput);
  board->addOnLevelLoadedAction(this, &WordIQManagerGameplay::HandleNewLevel);
  board->addOnLevelCompleteAction(this, &WordIQManagerGameplay::HandleLevelComplete);
}

// ---- the course of a level ----

void WordIQManagerGameplay::HandleNewLevel(Level level) {
  if (PlayingChallenge()) return;
  LoadGameState(WordLists::AnswersAndExtraWords(*level));
  WordIQManagerUI::Instance()->PrepNewLevel();
}

void WordIQManagerGameplay::AddValidInput(const std::string& validWord, bool isExtra) {
  if (PlayingChallenge()) return;
  const std::string word = ToUpper(validWord);
  ++_TotalInput;
  ++_CurrentStreak;
  _ValidWordsInput.push_back(word);
  // The history receives this level's words only at its end, so a word can still count as new here
  // after it was entered earlier in the level.
  if (WordIQManager::Instance()->IsNewWord(word))
    WordIQManagerUI::Instance()->NewWordFound(word, isExtra);
  SaveGameState();
}

void WordIQManagerGameplay::AddInvalidInput() {
  if (PlayingChallenge()) return;
  ++_TotalInput;
  // The run has to be compared before it is set to 0. Two valid words, a wrong one and another
  // valid one leave a total of 4, a highest run of 2 and a current run of 1.
  _HighestConsecutiveValidInput = std::max(_HighestConsecutiveValidInput, _CurrentStreak);
  _CurrentStreak = 0;
  SaveGameState();
}

// In the frame in which the level is settled: score, words and level are saved together.
void WordIQManagerGameplay::HandleLevelComplete(Level level) {
  if (PlayingChallenge()) return;
  WordIQManager& iq = *WordIQManager::Instance();
  const int letters = static_cast<int>(LetterCount(level->baseWord()));
  // A run that lasts to the end of the level was never closed by a wrong word, so it is compared
  // here.
  const int highest = std::max(_CurrentStreak, _HighestConsecutiveValidInput);
  lastLevelGains = iq.CalculateCompletedLevelPoints(_ValidWordsInput, WordLists::Answers(*level),
                                                    letters, _TotalInput, highest);
  DebugLog(Concat("IQ POINTS GAINED: ", lastLevelGains->Total()));
  // The score must be set before the UI is told, because the UI reads the player's new milestone
  // from it.
  iq.SetPlayerIQ(iq.PlayerIQ() + lastLevelGains->Total());
  WordIQManagerUI::Instance()->HandleLevelCompleted(iq.PlayerIQ(), *lastLevelGains,
                                                    iq.NewWordsAmong(_ValidWordsInput));
  // This comes after both the points and the list of new words for the UI, since from here on the
  // history knows these words and none of them would be new.
  iq.HandleLevelCompleted(_ValidWordsInput);
  ResetLevelProgress();
}

void WordIQManagerGameplay::ResetLevelProgress() {
  _TotalInput = _CurrentStreak = _HighestConsecutiveValidInput = 0;
  _ValidWordsInput.clear();
  // Storing the zeros keeps the finished level's entries from being loaded into the next one. The
  // gains are left alone, as AppendLevelCompleteData still needs them.
  SaveGameState();
}

void WordIQManagerGameplay::AppendLevelCompleteData(Json& curData) const {
  // Until a level has been scored there are no gains to report, and a daily challenge must not
  // report those of an earlier level.
  if (PlayingChallenge() || !lastLevelGains) return;
  curData.Set("IQ Points Level Clear Earned", lastLevelGains->levelClearPoints);
  curData.Set("IQ Points NEWWORDS Earned", lastLevelGains->newWordsFoundPoints);
}

// ---- what is stored ----

std::string WordIQManagerGameplay::GetPrefPrefix() {
  // The prefix is asked for at each load and save, so both reach the same set only while the kind
  // of play stays the same.
  return BehaviorHooks::Get().playingCategoryPack() ? "cat_" : "";
}

void WordIQManagerGameplay::LoadGameState(const Words& allLevelWords) {
  const std::string prefix = GetPrefPrefix();
  _TotalInput = Prefs::GetInt(prefix + kInput);
  _CurrentStreak = Prefs::GetInt(prefix + kStreak);
  _HighestConsecutiveValidInput = Prefs::GetInt(prefix + kHighestStreak);
  _ValidWordsInput = WordLists::FromJson(Prefs::GetJson(prefix + kWords));
  // This value is stored without the prefix, so usual levels and category packs share it.
  _LevelFirstSawNew = Prefs::GetInt(kSawNew);
  DebugLog("LOADED: " + DebugGameplayLogic());

  const auto belongs = [&](const std::string& word) { return Holds(allLevelWords, word); };
  // One stored word that this level lacks shows that the counts come from another level, and all
  // of them are reset. An empty list passes, and the counts are kept.
  if (std::ranges::all_of(_ValidWordsInput, belongs)) return;
  DebugLog(Concat("Loaded answers don't match current GameLevel. GameLevel answers: \n",
                  WordLists::ToJson(allLevelWords), "\n vs Loaded answers: \n",
                  WordLists::ToJson(_ValidWordsInput)));
  ResetLevelProgress();
}

void WordIQManagerGameplay::SaveGameState() const {
  WriteDataToPrefs();
  DebugLog("SAVED: " + DebugGameplayLogic());
}

void WordIQManagerGameplay::WriteDataToPrefs() const {
  const std::string prefix = GetPrefPrefix();
  Prefs::SetInt(prefix + kInput, _TotalInput);
  Prefs::SetInt(prefix + kStreak, _CurrentStreak);
  Prefs::SetInt(prefix + kHighestStreak, _HighestConsecutiveValidInput);
  Prefs::SetJson(prefix + kWords, WordLists::ToJson(_ValidWordsInput));
  Prefs::SetInt(kSawNew, _LevelFirstSawNew);
}

// ---- for the debug page ----

std::string WordIQManagerGameplay::DebugGameplayLogic() const {
  return Format(
      "Total Input:{0}\nCurrent Streak:{1}\nHighest Streak:{2}\nValid Input Words:\n{3}\n"
      "Level First Saw New:{4}",
      _TotalInput, _CurrentStreak, _HighestConsecutiveValidInput,
      WordLists::ToJson(_ValidWordsInput), _LevelFirstSawNew);
}

void WordIQManagerGameplay::DebugLog(std::string_view logString) {
  WordIQManager::DebugLog(logString);
}

// The hunt in a level: how a hunted word gets into one, and what happens when it is found.

#include "app/NotificationCenter.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "events/wordhunt/WordHuntEvent.h"
#include "ui/audio/Play.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/WordLevelGen.h"

#include <algorithm>

using NewLevel = std::shared_ptr<GameLevel>;

// ---- a level around a word ----

static bool FitsAWheel(const std::string& word) {
  // The letters must be capitals: "OXEN" passes, while "oxen", "ICE CREAM" and words of two or
  // nine letters do not.
  constexpr size_t kFewestLetters = 3, kMostLetters = 8;
  return word.size() >= kFewestLetters && word.size() <= kMostLetters &&
         std::ranges::all_of(word, [](char letter) { return letter >= 'A' && letter <= 'Z'; });
}

// A null level counts as not asking for the word, so callers can test the result of a failed build
// directly.
static bool AsksFor(const NewLevel& level, const std::string& word) {
  return level &&
         std::ranges::count(GameLevel::GetWords(level->answers), word, &WordRegion::ScrubStar);
}

static NewLevel BuildOnLongerWord(const std::string& word, int letters, int answers) {
  constexpr int kMostAnswers = 18, kLastUnthinnedChapter = 10;
  // Grows with the spare letters but never drops below 1: a 4-letter word on a wheel of 7 gives 2,
  // on a wheel of 5 it gives 1.
  const int flexibility = std::max(1, letters - static_cast<int>(word.size()) - 1);
  answers = std::min(answers, kMostAnswers);
  if (Gameplay().UseNewLevelGen())
    return WordLevelGen::Instance()->BuildLevelContainingWordOfLength(word, letters, answers,
                                                                      flexibility);
  // Thinning takes short words first, so the smallest wheel keeps all that it spells.
  const bool thins = LXQChapterManager::GetCurrentChapter() > kLastUnthinnedChapter &&
                     letters > std::ssize(word) + 1;
  return LXZDataParser::Instance()->BuildLevelContainingWordOfLength(word, letters, answers, thins,
                                                                     flexibility);
}

// The last resort of getGameLevel(): the word itself is what the level is built on, so no longer
// wheel is needed.
static NewLevel BuildOnWord(const std::string& word, int answers) {
  if (Gameplay().UseNewLevelGen())
    return WordLevelGen::Instance()->BuildLevelBasedOnWord(word, answers);
  BuildLevelBasedOnWordParams params;
  params.runWordRemoval = true;
  params.levelWord = word;
  params.amountRequired = answers;
  params.isChallengingLevel = params.includeUncommonAsRequiredWords =
      DifficultySettingManager::WantsChallengingLevels();
  return LXZDataParser::Instance()->BuildLevelBasedOnWord(params);
}

// Returning null means that the hunt supplies no level of its own. That happens while the wait
// since the last find is not over, when no open word fits a wheel, or when no build contains the
// word.
NewLevel WordHuntEvent::getGameLevel(const GameLevel& refLevel) {
  constexpr int kLastLevelOfShortWords = 99;
  const int playerLevel = MetaGame().PlayerLevel();
  Words candidates = Uncollected();
  std::erase_if(candidates, std::not_fn(FitsAWheel));
  if (candidates.empty() || playerLevel - LastLevelCollectedWordAt() <= levelsBeforeGenerate())
    return nullptr;
  // Keeps repeated calls consistent; without it, the random pick below could give a different
  // level each time.
  if (generatedLevel) return generatedLevel;

  // Up to level 99 the shortest open word is taken, the first listed on a tie; from 100 on, any
  // candidate may come up.
  const std::string word = playerLevel <= kLastLevelOfShortWords
                               ? std::ranges::min(candidates, {}, &std::string::size)
                               : Random().Pick(candidates);
  const int letters = static_cast<int>(LetterCount(refLevel.baseWord()));
  const int answers = static_cast<int>(GameLevel::GetWords(refLevel.answers).size());
  // A crossword has no room for all that a large wheel spells, and may leave the word out.
  NewLevel level;
  // Starts at the wheel size of the replaced level and shrinks until the word is among the
  // answers. For a 4-letter word and 7 letters it tries 7, 6 and 5. If the word is as long as the
  // wheel or longer, the loop is skipped and BuildOnWord decides.
  for (int wheel = letters; wheel > std::ssize(word) && !AsksFor(level, word); --wheel)
    level = BuildOnLongerWord(word, wheel, answers);
  if (!AsksFor(level, word)) level = BuildOnWord(word, answers);
  if (!AsksFor(level, word)) {
    Log::Warning("Word Hunt failing to generate a level that contains its level word");
    return nullptr;
  }
  // The level takes the name of the one it replaces, and is stored only now, so a failed build is
  // tried again on the next call.
  level->SetLevelName(refLevel.levelName());
  return generatedLevel = level;
}

// ---- the words of the level in play ----

void WordHuntEvent::OnGameSceneInit() {
  SaveData();
  if (WordRegion* const board = WordRegion::instance()) {
    board->addOnWordFoundAction(this, &WordHuntEvent::OnWordFound);
    board->addOnExtraWordFoundAction(this, &WordHuntEvent::OnValidExtraWordSubmission);
  }
  wordCollectedInDC = false;
  // This snapshot stays fixed while words are found, which lets GetEventWordsSolvedInLevel() tell
  // which of them were collected during the level.
  currLevelEventWordsTotal = GetEventWordsAvailableInLevel(true);
  cacheCurrLevelWordFound = std::ssize(GetEventWordsSolvedInLevel());
}

// A daily board has no lines yet.
void WordHuntEvent::OnDailyChallengeInit() {
  wordCollectedInDC = false;
  // Drops the words of the previous level until the daily board has loaded and OnGameSceneInit()
  // fills the list again.
  currLevelEventWordsTotal.clear();
  if (WordRegion* const board = WordRegion::instance())
    board->addOnLevelLoadCompleteAction(this, &WordHuntEvent::OnGameSceneInit);
}

// Looks at the answers on the board and at the extra words, and lists a word once even if it is in
// both. With the flag set, collected words and lines already shown are left out. Without a board
// the result is empty.
WordHuntEvent::Words WordHuntEvent::GetEventWordsAvailableInLevel(
    bool dontIncludeDiscoveredWords) const {
  const WordRegion* const board = WordRegion::instance();
  if (!board) return {};
  const Words pool = dontIncludeDiscoveredWords ? Uncollected() : eventRequiredWords;
  Words available;
  const auto consider = [&](Word word) {
    if (std::ranges::count(pool, word) && !std::ranges::count(available, word))
      available.push_back(word);
  };
  for (const LineWord* const line : board->lines)
    if (!dontIncludeDiscoveredWords || !line->isShown) consider(line->answer);
  for (Word word : board->validWords) consider(word);
  return available;
}

WordHuntEvent::Words WordHuntEvent::GetEventWordsSolvedInLevel() const {
  Words solved = currLevelEventWordsTotal;
  std::erase_if(solved, [this](Word word) { return !IsCollected(word); });
  return solved;
}

// ---- finding one ----

static LineWord* LineOf(const std::string& answer) {
  // Null for extra words, which have no line; callers must check.
  if (const WordRegion* const board = WordRegion::instance())
    for (LineWord* const line : board->lines)
      if (line->answer == answer) return line;
  return nullptr;
}

void WordHuntEvent::OnWordFound(Word word) {
  OnValidWordSubmission(word, false);
  CollectCrossedWords();
}

// In a crossword the words that cross a line may complete it, and nobody gets to spell it.
void WordHuntEvent::CollectCrossedWords() {
  // Finds made here must not change currLevelEventWordsTotal, because that would invalidate the
  // running loop. Calling this often does no harm, since OnValidWordSubmission() ignores collected
  // words.
  for (Word word : currLevelEventWordsTotal)
    if (const LineWord* const line = LineOf(word); line && line->HiddenCellsCount() == 0)
      OnValidWordSubmission(word, false);
}

void WordHuntEvent::OnValidWordSubmission(Word word, bool isExtraWord) {
  // This check makes each word count once, although a find can arrive from spelling, a hint, a
  // crossing or the end of the level.
  if (!EventWordContainedInWord(word) || IsCollected(word)) return;
  // Must come before PostValidWordSubmission(), which decides by eventComplete() whether to open
  // the window.
  Collect(word);
  if (isExtraWord)
    HighlightEventExtraWordFound(word);
  else if (LineWord* const line = LineOf(word))
    ColorAllVisibleTiles(*line, word);
  PostValidWordSubmission();
}

void WordHuntEvent::PostValidWordSubmission() {
  PlaySound("Progress Update");
  eventComplete() ? ShowPopup() : UpdateProgress();
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, SHOW_WORD_FOUND_TOOLTIP);
}

// A hint may reveal just one letter, so the visible tiles are coloured before the word is
// collected. If it revealed the last hidden cell, CollectCrossedWords() then collects the word.
void WordHuntEvent::OnHintIncompleteWord(Word word, Cell&) {
  if (LineWord* const line = LineOf(word);
      line && EventWordContainedInWord(word) && !IsCollected(word))
    ColorAllVisibleTiles(*line, word);
  CollectCrossedWords();
}

void WordHuntEvent::ColorAllVisibleTiles(LineWord& wordLine, Word eventWord) {
  for (Cell* const cell : wordLine.cells)
    if (cell->isShown && Contains(eventWord, cell->letter))
      cell->SetNewBackgroundAndColor(TileColor());
}

// Unlike ColorAllVisibleTiles(), this does not ask whether a cell is shown.
void WordHuntEvent::DecorateSelectedTiles(LineWord& wordLine, Word eventWord) {
  for (Cell* const cell : wordLine.cells)
    if (Contains(eventWord, cell->letter)) cell->ShowDynamicImage(GetEventIcon());
}

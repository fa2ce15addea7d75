/*
 * Finds the board for the current kind of play, loads levels into it and answers questions about
 * their words. Load starts LoadStepline, which reads, sorts and arranges the answers before it
 * makes a line for each; FinishLoading then restores progress and tells the listeners. Progress is
 * stored by position in lines, so a level's answers must come out in the same order each time.
 */
#include "words/board/WordRegion.h"

#include "app/behavior/GameplayBehavior.h"
#include "app/player/PlayerHooks.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Particles.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/DecentColumns.h"
#include "words/board/KestrelUtils.h"
#include "words/board/LineWord.h"
#include "words/board/WGCompliment.h"
#include "words/definitions/WGDefinitionManager.h"
#include "words/flow/LevelProgress.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"

#include <algorithm>

DESCRIBE(WordRegion, WordRegionBase) {
  FIELDS(compliment, safeTransform, hintEffect, validWordsIncluded, onWordFound,
         onBeforeLevelComplete);
}

// ---- the board in play ----

static WordRegion::Kind KindInPlay() {
  // The daily challenge is asked first, so it wins over a game whose answers cross.
  if (PlayerHooks::Get().playingDailyChallenge()) return WordRegion::Kind::DailyChallenge;
  return Gameplay().AnswersCross() ? WordRegion::Kind::Crossword : WordRegion::Kind::List;
}

WordRegion* WordRegion::instance() {
  static Ref<WordRegion> wordRegion;
  const Kind kind = KindInPlay();
  // The kind of play can change while the remembered board still exists, so its kind is compared
  // on each call before it is used again.
  if (wordRegion && wordRegion->kind() == kind) return wordRegion;
  wordRegion = nullptr;
  for (WordRegion* const board : Scenes::FindAll<WordRegion>(true))
    if (board->kind() == kind) wordRegion = board;
  return wordRegion;
}

// Windows that are due in a level wait until it can be seen.
static const Answer stands(kWordGames, WGWindowManager::LevelStands(), []() -> Event<>* {
  WordRegion* const board = WordRegion::instance();
  return board ? &board->LevelLoadComplete() : nullptr;
});

void WordRegion::OnCreated() {
  WGDefinitionManager::Instance();  // makes itself
}

SceneObject* WordRegion::SafeTransform() const {
  return safeTransform ? safeTransform.get() : object();
}

void WordRegion::SetActive(bool state) {
  object()->SetActive(state);
}

// ---- loading ----

void WordRegion::Load(std::shared_ptr<GameLevel> level, Action loadComplete) {
  gameLevel = std::move(level);
  if (loadComplete) onLevelLoadCompleteAction.Add(std::move(loadComplete));
  StartRoutine(LoadStepline());
}

// In the order of the board: short ones first. Stored progress relies on it.
static bool ComesBefore(std::string_view a, std::string_view b) {
  const std::string left = WordRegion::ScrubStar(a), right = WordRegion::ScrubStar(b);
  const size_t leftLetters = LetterCount(left), rightLetters = LetterCount(right);
  // Equal lengths fall back on the alphabet, so the order in the record does not matter: "CATS",
  // "*TEA" and "EAT" become EAT, *TEA, CATS.
  return leftLetters != rightLetters ? leftLetters < rightLetters : left < right;
}

Routine WordRegion::LoadStepline() {
  co_await EndOfFrame();
  std::vector<std::string> answers = ReadAnswers();
  std::sort(answers.begin(), answers.end(), ComesBefore);
  ReadExtraWords();
  SetupHackedWordsLists(answers);
  CountColumns(answers);
  // Needs numRow and so follows CountColumns. The widths counted there stay right, since only
  // answers of one length change places.
  KeepDecent(answers, numRow);
  RecalculateCellSize();
  for (const std::string& answer : answers) AddLine(answer, object(), cellSize);
  FinishLoading();
}

std::vector<std::string> WordRegion::ReadAnswers() const {
  std::vector<std::string> answers;
  for (const std::string& answer : Split(ToUpper(gameLevel->answers), "|", EmptyParts::Drop)) {
    const std::string word = ScrubStar(answer);
    const auto isSame = [&](const std::string& other) { return ScrubStar(other) == word; };
    // An answer that the wheel cannot spell is logged and left out, as the player could never
    // enter it. Of doubles the first stays, with or without its star: "TEA|*TEA" gives a plain
    // TEA.
    if (!IsSpellableWord(ToUpper(gameLevel->word), word))
      Log::Error("The wheel ", gameLevel->word, " has not all letters of ", word);
    else if (std::none_of(answers.begin(), answers.end(), isSame))
      answers.push_back(answer);
  }
  if (answers.empty()) Log::Error("A level without answers: ", gameLevel->ToString());
  return answers;
}

void WordRegion::ReadExtraWords() {
  for (const std::string& word : Split(gameLevel->extraWords, "|", EmptyParts::Drop))
    if (!Holds(validWords, word)) validWords.push_back(word);
  ExtraRequiredList = Split(gameLevel->extraRequiredWords, "|");
  // Empty entries and "n/a" in any case stand for no word and are not counted.
  if (MainController* const flow = MainController::instance())
    flow->ExtraRequiredWordsUsed = static_cast<int>(std::count_if(
        ExtraRequiredList.begin(), ExtraRequiredList.end(),
        [](const std::string& word) { return !word.empty() && !EqualsIgnoreCase(word, "n/a"); }));
}

void WordRegion::CountColumns(const std::vector<std::string>& answers) {
  numWords = static_cast<int>(answers.size());
  numCol = numWords < 5 ? 1 : numWords <= 10 ? 2 : 3;
  // Rounded up: 4 words make one column of 4, 5 words two columns of 3 rows, 11 words three of 4.
  // Even without answers there is one row, since numRow serves as a divisor.
  numRow = std::max(1, (numWords + numCol - 1) / numCol);
  maxCellInWidth = 0;
  // The last word of each column is its longest. The star of a starred one takes room, too.
  for (int i = 0; i < numWords; ++i)
    if ((i + 1) % numRow == 0 || i + 1 == numWords)
      maxCellInWidth += static_cast<int>(LetterCount(answers[static_cast<size_t>(i)]));
}

LineWord* WordRegion::AddLine(std::string_view answer, SceneObject* parent, float size) {
  SceneObject* const made = SceneObject::Copy(KestrelUtils::instance()->lineWord, parent);
  auto* const line = made->GetOrAdd<LineWord>();
  line->answer = ScrubStar(answer);
  line->cellSize = size;
  line->Build(KestrelUtils::instance()->cell(), true);
  // Only after Build, because the star is shown on the cells. The line's answer has lost its star
  // above, so the text passed in is asked.
  if (answer.starts_with('*')) line->SetStarred();
  made->SetScale(1);
  made->SetPosition({});
  lines.push_back(line);
  return line;
}

void WordRegion::FinishLoading() {
  // Restore is told how many lines there are, as each text goes to the line at the same index.
  const LevelProgress::Texts progress =
      LevelProgress::Restore(*gameLevel, lines.size(), ExtraRequiredList);
  for (size_t i = 0; i < progress.size(); ++i) lines[i]->SetProgress(progress[i]);
  // Written back at once, so that what is stored belongs to this level even before a word is
  // found.
  SaveLevelProgress();

  StartRoutine(CompleteLoading());
  UpdateOverlayUI(nullptr, false);
  UpdateProgressBar();
  NotifyLevelLoaded(gameLevel);
  // Restored progress may already show each line, and then no further word would come to end the
  // level.
  CheckGameComplete();
}

Routine WordRegion::CompleteLoading() {
  // The waiting actions run at the end of the frame, when FinishLoading has restored the lines and
  // notified its listeners.
  co_await EndOfFrame();
  World::rest();  // the level's first picture took time enough
  // One added from here on waits for the next level.
  Event<> waiting = std::exchange(onLevelLoadCompleteAction, {});
  waiting();
}

void WordRegion::SaveLevelProgress() {
  LevelProgress::Texts progress;
  for (const LineWord* const line : lines) progress.push_back(line->GetProgress());
  LevelProgress::Save(*gameLevel, progress, ExtraRequiredList);
}

void WordRegion::ClearLevelProgress() {
  LevelProgress::Clear();
}

// ---- words ----

int WordRegion::GetTotalAcceptableWords() const {
  // With validWordsIncluded the list already holds the answers, and adding them would count them
  // twice: 40 valid words and 8 answers make 40 then, else 48.
  return static_cast<int>(validWords.size()) + (validWordsIncluded ? 0 : numWords);
}

std::string WordRegion::GetFirstIncompleteWord() const {
  for (const LineWord* const line : lines)
    if (!line->isShown) return line->answer;
  // Empty when each line is shown.
  return {};
}

std::vector<std::string> WordRegion::GetCompletedWords() const {
  std::vector<std::string> words;
  for (const LineWord* const line : lines)
    if (line->isShown) words.push_back(line->answer);
  return words;
}

std::string WordRegion::ScrubStar(std::string_view word) {
  // The star has to stand in front, since it is the first character that is dropped: "*TEA"
  // becomes "TEA".
  return std::string(Contains(word, "*") ? word.substr(1) : word);
}

bool WordRegion::IsSpellableWord(std::string_view letters, std::string_view word) {
  // Each letter of the wheel serves once: "T|E|A" spells TEA but not TEAT, which needs a second T.
  // Letters are compared as they are, so callers bring both texts to the same case, as ReadAnswers
  // does.
  std::vector<std::string> left = Letters(Replace(letters, "|", ""));
  for (const std::string& letter : Letters(Trim(word))) {
    const auto found = std::find(left.begin(), left.end(), letter);
    if (found == left.end()) return false;
    left.erase(found);
  }
  return true;
}

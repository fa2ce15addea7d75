// Judging words, and the end of a level.

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "ui/audio/Play.h"
#include "ui/windows/OneAtATime.h"
#include "words/board/BoardHooks.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WGCompliment.h"
#include "words/board/WordRegion.h"
#include "words/definitions/WGDefinitionManager.h"
#include "words/extra/ExtraWord.h"
#include "words/flow/CoinsWon.h"
#include "words/flow/MainController.h"
#include "words/input/TextPreview.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/Lists.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>

// What the preview shows of a word.
static void Judge(void (TextPreview::*verdict)()) {
  if (TextPreview* const preview = TextPreview::instance()) (preview->*verdict)();
}

// ---- a submitted word ----

void WordRegion::CheckAnswer(const std::string& word) {
  // An empty word skips the judging and merely lets the preview fade.
  if (!word.empty()) {
    // Cleared before the listeners run, because one of them may set it for this word and
    // TakeAnswer reads it afterwards.
    isMovingObjectCollected = false;
    NotifyPreprocessPlayerTurn(false, word, nullptr, nullptr);
    // Answers are looked up before extra words, so a word that is in validWords as well counts as
    // an answer.
    const auto line = std::find_if(lines.begin(), lines.end(),
                                   [&](const Ref<LineWord>& l) { return l->answer == word; });
    if (line == lines.end()) {
      TakeExtraWord(word);
    } else if ((*line)->isShown) {
      // A repeated answer leaves correctChainCount alone; it neither lengthens nor breaks the
      // chain.
      Judge(&TextPreview::SetExistColor);
      (*line)->ShowExists();
      PlaySound(GeneralClip::WordExist);
    } else {
      TakeAnswer(*line);
    }
  }
  Judge(&TextPreview::FadeOut);
}

void WordRegion::TakeExtraWord(Word word) {
  const bool isValid = Holds(validWords, word);
  ExtraWord* const extraWords = ExtraWord::instance();
  // ExtraWord has the last word: even a valid one can be turned down here, and without an
  // ExtraWord in the scene none is accepted. An accepted one does not touch the chain of answers.
  if (extraWords && extraWords->ProcessWord(word, lines, isValid)) {
    onExtraWordFoundAction(word);
    Judge(&TextPreview::SetValidColor);
    if (MainController* const flow = MainController::instance())
      flow->SetExtraWordsFound(flow->ExtraWordsFound() + 1);
    NotifyWordSubmitted(word, true, true);
    return;
  }
  Judge(&TextPreview::SetWrongColor);
  // A valid word that was turned down looks and sounds wrong and ends the chain, but listeners are
  // not told of an invalid word. The same goes for wrong words of one or two letters.
  if (!isValid && LetterCount(word) >= 3) NotifyWordSubmitted(word, false, false);
  correctChainCount = 0;
  PlaySound(GeneralClip::WordIncorrect);
}

void WordRegion::TakeAnswer(LineWord* line) {
  const std::string word = line->answer;
  Judge(&TextPreview::SetAnswerColor);
  NotifyWordSubmitted(word, true, false);
  CreditStarBonus(*line);
  // A letter tile that the word picked up flies away first.
  const bool waits = isMovingObjectCollected && BoardHooks::Get().letterTileOnBoard();
  line->ShowAnswer(waits ? 0.6f : 0);
  // Each answer is followed by the separator, so after CAT and DOG the record reads "CAT|DOG|".
  if (MainController* const flow = MainController::instance())
    flow->SetWordsCompleted(flow->WordsCompleted() + word + "|");

  ++correctChainCount;
  // From player level 3 on, praise comes with the last line in board order, whenever it is found,
  // and with the third answer in a row and each one after it until the chain breaks.
  if (compliment && MetaGame().PlayerLevel() > 2 && (line == lines.back() || correctChainCount > 2))
    compliment->ShowRandom();
  // On a crossword this answer may have filled the last cell of a crossing line. Lines have to be
  // up to date before CheckGameComplete looks at them.
  CheckLinesShowing();
  onWordFoundAction(word);
  // With the last answer this starts the end of the level, yet the steps below still run first:
  // DoLevelCompleteActions waits for the end of the frame before it does anything.
  CheckGameComplete();
  PlaySound(GeneralClip::WordFound);
  RemindOfNextAnswer();
  onWordFound();
  // CheckAnswer sends a required word that is also an answer here and not to TakeExtraWord, so it
  // has to be reported from here.
  if (ExtraWord* const extraWords = ExtraWord::instance();
      extraWords && Holds(ExtraRequiredList, word))
    extraWords->CheckRequiredExtraWord(word);
  UpdateOverlayUI(line, false);
  UpdateProgressBar();
}

void WordRegion::CreditStarBonus(const LineWord& line) {
  // Nothing here remembers a payment, so callers must come once for each completed line.
  if (!line.isStarred) return;
  const Decimal coins = App::getGameEcon()->wordCoinBonus;
  Rewards::Give("credits", coins, {"Word Coin Bonus"});
  // The coins start from the middle cell, index 2 for words of four or five letters. The line
  // needs at least one cell.
  ShowCoinsWon(coins, line.cells[line.cells.size() / 2]->object());
}

void WordRegion::RemindOfNextAnswer() {
  if (PlayingLevel::IsRegular())
    WGGenericNotificationsManager::SendLevelAnwserNotification(GetFirstIncompleteWord());
}

void WordRegion::CheckLinesShowing() {
  for (LineWord* const line : lines) line->CheckShown();
}

void WordRegion::TryShowWordDefinition(Cell* cell) {
  const MainController* const flow = MainController::instance();
  if (MetaGame().PlayerLevel() < 3 || (flow && flow->IsLevelComplete())) return;
  // Where two found answers cross, the line that comes first in board order is explained.
  for (const LineWord* const line : lines)
    if (line->isShown && line->Has(cell))
      return WGDefinitionManager::Instance()->displayDefinition(line->answer, false);
}

// ---- the end of the level ----

void WordRegion::CheckGameComplete() {
  SaveLevelProgress();
  const auto shown = [](const Ref<LineWord>& line) { return line->isShown; };
  // all_of is true for an empty list, so a board without lines would otherwise count as solved.
  if (lines.empty() || !std::all_of(lines.begin(), lines.end(), shown)) return;
  StartCompletion();
  // StartCompletion ignores repeats, but this event is raised at each call that finds all lines
  // shown.
  onBeforeLevelComplete();
}

void WordRegion::StartCompletion() {
  // Sets the flag and reads its old value in one step, so a second call starts no second routine.
  // solved() is true from here on.
  if (std::exchange(completionStarted_, true)) return;
  // What a button of the level opens now would cover what the player has won.
  if (MainController* const flow = MainController::instance())
    flow->GetOrAdd<FadeGroup>()->SetTakesInput(false);
  StartRoutine(DoLevelCompleteActions());
}

Routine WordRegion::DoLevelCompleteActions() {
  // Held as a Ref and tested before each use, since the controller may go away during the waits.
  const Ref<MainController> flow = MainController::instance();
  co_await EndOfFrame();
  if (flow) flow->OnSolved();
  co_await Seconds(1.5);
  {
    // The braces end this before the wait for blockers, which can last any number of frames;
    // another one covers the final steps.
    const Ledger::Once prizes(gameLevel->IdOfPrizes());
    if (flow) flow->OnBeforeComplete();
    NotifyBeforeLevelComplete(gameLevel);
  }
  // Comes after the listeners above, so a blocker that one of them adds still holds the level.
  co_await While([this] { return levelCompleteBlocked(); });
  const Ledger::Once prizes(gameLevel->IdOfPrizes());
  // Cleared before the listeners hear of the end, so they no longer find progress of the finished
  // level.
  ClearLevelProgress();
  NotifyLevelComplete(gameLevel);
  if (flow) flow->OnComplete();
  if (compliment && lines.size() > 5 && !OneAtATime::IsCovered()) compliment->ShowRandom();
}

void WordRegion::AddLevelCompleteBlocker(LevelCompleteBlockerType type, Object* owner) {
  levelCompleteBlockers.emplace_back(type, owner);
}

void WordRegion::RemoveLevelCompleteBlocker(LevelCompleteBlockerType type) {
  // Goes by type alone: if two owners added the same type, both entries are dropped.
  std::erase_if(levelCompleteBlockers,
                [type](const auto& blocker) { return blocker.first == type; });
}

bool WordRegion::levelCompleteBlocked() const {
  // An entry whose owner is gone stays in the list but no longer blocks.
  return std::any_of(levelCompleteBlockers.begin(), levelCompleteBlockers.end(),
                     [](const auto& blocker) { return static_cast<bool>(blocker.second); });
}

// ---- for the debug pages ----

bool& WordRegion::hackTapToReveal = PerWorld(false);

void WordRegion::SetupHackedWordsLists(const std::vector<std::string>& wordList) {
  Hack_EssentialWords.clear();
  for (const std::string& word : wordList) Hack_EssentialWords.push_back(ScrubStar(word));
  Hack_ExtraWords.clear();
  // validWords may hold the answers, too. With CAT and ACT valid and CAT an answer, only ACT is an
  // extra word.
  for (const std::string& word : validWords)
    if (!Holds(Hack_EssentialWords, word)) Hack_ExtraWords.push_back(word);
}

void WordRegion::Hack_GrantWord() {
  std::vector<std::string>& supply =
      Hack_ExtraWords.empty() ? Hack_EssentialWords : Hack_ExtraWords;
  if (supply.empty()) return;
  // Copied before the erase, which would leave a reference to the front dangling.
  const std::string word = supply.front();
  supply.erase(supply.begin());
  Log::Warning("Granted by the debug page: ", word);
  CheckAnswer(word);
}

void WordRegion::Hack_CompleteLevel(bool notifyLevelCompleteImmediately) {
  for (const std::string& word : Hack_EssentialWords) NotifyWordSubmitted(word, true, false);
  // Without immediate notice the level ends the usual way, with its pauses and blockers. Otherwise
  // the notifications below go out within this call, and blockers are not asked. Either way no
  // line is revealed here.
  if (!notifyLevelCompleteImmediately) return StartCompletion();
  if (MainController* const flow = MainController::instance()) flow->OnBeforeComplete();
  NotifyBeforeLevelComplete(gameLevel);
  NotifyLevelComplete(gameLevel);
}

std::string WordRegion::Debug_GetExtraRequiredWordsInfo() const {
  const GameEcon& econ = *App::getGameEcon();
  const PlayerProperties& player = *App::Player()->properties;
  std::string info;
  const auto line = [&info](std::string_view name, const auto& value) {
    info += Concat("<color=#ffd766>", name, ":</color> ", value, "\n");
  };
  line("First chapter", econ.extraReqBeginningChapter);
  line("Levels in a chapter", econ.extraReqDefaultLevelsPerChapter);
  line("At most", econ.extraReqMaxLevelsPerChapter);
  line("More for each chapter without hints", econ.extraReqIncrement);
  line("Hints allowed in a chapter", econ.extraReqHintsPerCh_BuyNone);
  line("Words in a level", econ.extraReqQuantityPerLevel);
  line("Chapters played without hints", player.ChaptersPlayedWithoutHints);
  line("Hints used in this chapter", player.HintsUsedOnCurrentChapter);
  line("Levels played since the purchase", player.LevelsPlayedPostPurchase);
  line("This chapter", LXQChapterManager::GetCurrentChapter());
  // The page can be opened before a level is loaded, hence the 0. The econ and player values above
  // are read without such a check and must exist.
  line("Words this time", gameLevel ? gameLevel->extraWordsNeeded : 0);
  line("Because", LXZDataParser::debug_lastReqDetermination);
  line("Chosen", LXZDataParser::debug_lastReqResult);
  return info;
}

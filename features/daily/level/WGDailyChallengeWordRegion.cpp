/*
 * Keeps a sun or moon on one letter of an open line, gives points for finding that line in time,
 * and turns hints towards it. After a word or hint, UpdateOverlayUI first scores and then lets
 * ResetPointer move the pointer along the line, to another line, or away. Its position is kept in
 * the saved level as a line index and a letter index; PlacePointer derives currentWord and the
 * place on the screen from them, so they must be set before it runs. Hints from outside the board
 * take their own path through GrantHint and CheckAnswerBetter.
 */
#include "features/daily/level/WGDailyChallengeWordRegion.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Particles.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/level/WGDailyChallengeMainController.h"
#include "features/daily/level/WGDailyChallengeParticles.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"
#include "ui/audio/Play.h"
#include "words/board/Cell.h"
#include "words/board/KestrelUtils.h"
#include "words/board/LineWord.h"
#include "words/input/TextPreview.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"

#include <algorithm>

static SceneObject* Make(std::string_view morning, std::string_view evening, SceneObject* parent) {
  // The choice follows the challenge being played, not the clock, so a morning level that runs
  // late keeps its sun.
  const std::string_view name =
      WGDailyChallengeManager::Instance()->PlayingMorning ? morning : evening;
  return SceneObject::Copy(MoldkitLoader::LoadMoldkit("DailyChallengeGameplay", name), parent);
}

DailyChallengeGameLevel& WGDailyChallengeWordRegion::currentLevel() {
  return WGDailyChallengeManager::Instance()->CurrentLevel();
}

void WGDailyChallengeWordRegion::OnStart() {
  SceneObject* const sunMoonParticleParent = KestrelUtils::instance()->object();
  sunMoonParticles =
      Make("DailyChallengeSunParticles", "DailyChallengeMoonParticles", sunMoonParticleParent)
          ->Get<WGDailyChallengeParticles>();
  addOnExtraWordFoundAction(this, [this](const std::string&) { SaveLevelProgress(); });
}

// Indexes rather than lines, because the level stores the pointer's line as an index.
std::vector<int> WGDailyChallengeWordRegion::OpenLines() const {
  std::vector<int> open;
  for (int i = 0; i < std::ssize(lines); ++i)
    if (!lines[i]->isShown) open.push_back(i);
  return open;
}

// ---- after each word and hint ----

void WGDailyChallengeWordRegion::UpdateOverlayUI(LineWord* word, bool hintUsed) {
  DailyChallengeGameLevel& level = currentLevel();
  // Once the pointer has gone from a level it does not come back, and later words bring no points
  // through here.
  if (level.pointerGone || !WGDailyChallengeManager::PlayingChallenge()) return;
  // A call without a word on a level begun earlier restores the saved pointer, without scoring or
  // moving it. On a new level the call goes on to ResetPointer, which finds no pointer and picks
  // the first word.
  if (!word && level.hasStartedPreviously)
    return LoadPointer(level.pointerWordIndex, level.pointerLetterIndex);
  // Scoring comes before the reset, which may change currentWord and so the word that the answer
  // is compared with.
  if (word && word->isShown && pointer) ScoreWord(*word);
  ResetPointer(hintUsed);
  // Only a level that belongs to a challenge counts as started, and is restored next time.
  level.hasStartedPreviously = !level.challenge.empty();
  level.Save();
}

void WGDailyChallengeWordRegion::ScoreWord(const LineWord& word) {
  // The caller has made sure that a pointer exists, and PlacePointer sets currentWord before it
  // creates one. Finding the marked word gives a point. Finding another is a miss only if the
  // pointer is about to run out: one hidden letter is left, or it stands on the last one, index 4
  // in a word of five.
  if (&word == currentWord.get())
    WGDailyChallengeManager::Instance()->OnPointsGained(word.answer);
  else if (currentWord->HiddenCellsCount() == 1 ||
           currentLevel().pointerLetterIndex == currentWord->numLetters - 1)
    WGDailyChallengeManager::Instance()->OnMissedPoint();
}

void WGDailyChallengeWordRegion::UpdateProgressBar() {
  if (WGDailyChallengeMainController* const controller =
          WGDailyChallengeMainController::SpecificInstance())
    controller->UpdateProgressBar(WGDailyChallengeParticles::kFlight);
}

// ---- the pointer ----

// -1 when there is none from there on.
static int HiddenCellFrom(const LineWord& line, int first) {
  for (int i = first; i < std::ssize(line.cells); ++i)
    if (!line.cells[i]->isShown) return i;
  return -1;
}

void WGDailyChallengeWordRegion::ResetPointer(bool hintUsed) {
  DailyChallengeGameLevel& level = currentLevel();
  const std::vector<int> open = OpenLines();
  // False at the start of a level and after the marked word has been solved; both need a new word.
  const bool marked = pointer && !currentWord->isShown;
  const bool onLastLetter = marked && level.pointerLetterIndex == currentWord->numLetters - 1;

  // There is nowhere to go when all lines are open to view, or when the only line left is the
  // marked one and the pointer is on its last letter. Dealing with this here also means that
  // MarkAnotherWord has at least one line to pick.
  if (open.empty() || (open.size() == 1 && onLastLetter)) {
    PlaySunMoonParticles();
    if (pointer) pointer->Destroy();
    // Set only if a line is still unsolved; a level that is solved completely does not count as
    // having lost its pointer.
    level.pointerGone = !open.empty();
    return;
  }
  if (!marked) {
    // Must come before the next word is marked, since the flight starts from where the pointer
    // stands now. On a new level there is no pointer yet, and it does nothing.
    PlaySunMoonParticles();
    return MarkAnotherWord(open, true);
  }
  // A hint that revealed some other letter does not cost a step.
  if (hintUsed && !currentWord->cells[level.pointerLetterIndex]->isShown) return;
  // Letters already shown are skipped: from index 1, with 2 shown and 3 hidden, the pointer goes
  // to 3.
  const int next = HiddenCellFrom(*currentWord, level.pointerLetterIndex + 1);
  // No hidden letter follows, so a line is picked anew. From the last letter the same line is
  // excluded; from an earlier one it may be picked again and then starts at its first hidden
  // letter.
  if (next < 0) return MarkAnotherWord(open, !onLastLetter);
  level.pointerLetterIndex = next;
  PlacePointer();
}

int WGDailyChallengeWordRegion::GetPointerWordIndex(std::vector<int> open, bool mayStay) {
  const auto* const tutorial = DailyChallengeTutorialManager::Instance();
  // The tutorial's word goes first while it is unsolved, even if the pointer was meant to leave
  // it.
  if (tutorial && tutorial->GameplayTutorialActive && Holds(open, tutorial->GetSunMoonWordIndex()))
    return tutorial->GetSunMoonWordIndex();
  // The list is a copy, so taking the old line out does not touch the caller's. Other lines must
  // remain for the pick.
  if (!mayStay) std::erase(open, currentLevel().pointerWordIndex);
  return Random().Pick(open);
}

void WGDailyChallengeWordRegion::MarkAnotherWord(const std::vector<int>& open, bool mayStay) {
  DailyChallengeGameLevel& level = currentLevel();
  level.pointerWordIndex = GetPointerWordIndex(open, mayStay);
  // If no letter is hidden the search gives -1, which is raised to 0 to stay a usable index.
  level.pointerLetterIndex = std::max(HiddenCellFrom(*lines[level.pointerWordIndex], 0), 0);
  PlacePointer();
}

void WGDailyChallengeWordRegion::CreatePointer(SceneObject* parent) {
  pointer = Make("Sun", "Moon", parent);
}

// Where the level's counters say.
void WGDailyChallengeWordRegion::PlacePointer() {
  DailyChallengeGameLevel& level = currentLevel();
  // Both indexes must be in range here. New ones are taken from the lines themselves, and restored
  // ones are checked by LoadPointer.
  currentWord = lines[level.pointerWordIndex];
  level.currentSunMoonWord = currentWord->answer;
  SceneObject* const cell = currentWord->cells[level.pointerLetterIndex]->object();
  // One object serves the whole level: it is created on first use, then moved from cell to cell
  // and grown from nothing each time.
  if (!pointer) CreatePointer(cell);
  pointer->SetParent(cell, false);
  Tween::Scale(pointer, 1, 0.25f).From(0.f).SetEase(Ease::kOutBack);
}

void WGDailyChallengeWordRegion::LoadPointer(int wordIndex, int letterIndex) {
  // Saved indexes may not fit the lines of this board. The level then goes on without a pointer
  // instead of reading past the end.
  if (wordIndex < 0 || wordIndex >= std::ssize(lines))
    return Log::Warning("trying to get a child that is out of bounds, not loading the DC pointer");
  if (letterIndex < 0 || letterIndex >= std::ssize(lines[wordIndex]->cells))
    return Log::Error(
        "trying to get a grandchild that is out of bounds, not loading the DC pointer");
  // PlacePointer reads the level's own counters, not these arguments, so the caller must pass the
  // same values. A solved board gets no pointer.
  if (!OpenLines().empty()) PlacePointer();
}

void WGDailyChallengeWordRegion::PlaySunMoonParticles() {
  const WGDailyChallengeMainController* const controller =
      WGDailyChallengeMainController::SpecificInstance();
  SceneObject* const star = controller ? controller->NextStar() : nullptr;
  if (!sunMoonParticles || !pointer || !star) return;
  // The pointer's position is read here, so this has to run before it is moved or destroyed.
  sunMoonParticles->object()->SetWorldPosition(pointer->worldPosition());
  sunMoonParticles->PlayParticles(star->worldPosition());
  // The star is punched only when the flight ends.
  Tween::PunchScale(star, {0.15f, 0.15f}, 0.35f, 1, 0).SetDelay(WGDailyChallengeParticles::kFlight);
}

// ---- hints ----

// A mega hint can finish the marked word and leave the pointer on it.
LineWord* WGDailyChallengeWordRegion::LineForHints() const {
  return pointer && !currentWord->isShown ? currentWord.get() : nullptr;
}

void WGDailyChallengeWordRegion::HintClick(bool free, LineWord* line, Cell* cell,
                                           bool isPickerHint) {
  // A hint goes to the marked word whichever line was asked for, except a picker hint, where the
  // chosen cell counts.
  if (LineWord* const marked = LineForHints(); marked && !isPickerHint) {
    line = marked;
    // A cell of another line does not fit the new line and is dropped, which leaves the choice to
    // the base class.
    if (!marked->Has(cell)) cell = nullptr;
  }
  ++App::Player()->properties->LifetimeDCHints;
  WordRegion::HintClick(free, line, cell, isPickerHint);
}

void WGDailyChallengeWordRegion::DoFreeHint(LineWord* line, Cell* cell,
                                            SceneObject* hintAnimStartTransform) {
  // Without a cell the request passes through unchanged. With one, it is moved to the marked word,
  // and a cell from elsewhere is replaced by the first hidden letter there.
  if (LineWord* const marked = LineForHints(); marked && cell) {
    line = marked;
    if (!marked->Has(cell)) cell = marked->HiddenCells().front();
  }
  WordRegion::DoFreeHint(line, cell, hintAnimStartTransform);
}

// ---- a hint from outside the board ----

static bool IsComplete() {
  const WGDailyChallengeMainController* const controller =
      WGDailyChallengeMainController::SpecificInstance();
  return controller && controller->IsLevelComplete();
}

void WGDailyChallengeWordRegion::HintReward() {
  const std::vector<int> open = OpenLines();
  // The flag is set by the last of the three tests, so a refused call does not leave it set. A
  // second call during the wait of GrantHint is ignored.
  if (!IsComplete() && !open.empty() && !std::exchange(granting_hint, true))
    StartRoutine(GrantHint(lines[open.front()]));
}

Routine WGDailyChallengeWordRegion::GrantHint(Ref<LineWord> line) {
  constexpr float anim_delay = 0.1f;
  BringIntoView(*line);
  co_await RealSeconds(anim_delay);
  // Cleared before any way out, or no later reward could be granted.
  granting_hint = false;
  // The line may have been solved during the wait, and then no letter is shown and no effect is
  // played.
  const Cell* const cell = line->isShown ? nullptr : line->ShowHintGetCell();
  if (!cell) co_return;
  onHintUsedAtLocation(cell->object()->worldPosition());
  if (hintEffect) {
    hintEffect->object()->SetWorldPosition(cell->object()->worldPosition());
    hintEffect->Play();
  }
  PlaySound(GeneralClip::UseHint);
  // If this letter finished the line, the word has to be settled like an answer. Otherwise only
  // the pointer is updated and the progress saved.
  if (line->isShown) co_return CheckAnswerBetter(line->answer, true);
  UpdateOverlayUI(line, true);
  SaveLevelProgress();
}

void WGDailyChallengeWordRegion::CheckAnswerBetter(const std::string& checkWord, bool fromHint) {
  if (IsComplete()) return;
  const auto line =
      std::ranges::find(lines, checkWord, [](const Ref<LineWord>& one) { return one->answer; });
  // Only words that are not on the board are measured for length, so a short answer of the level
  // is accepted here. Longer ones go on to the ordinary check.
  if (line == lines.end()) {
    if (!RefuseAsTooShort(checkWord)) CheckAnswer(checkWord);
    return;
  }
  BringIntoView(**line);
  // A line completed by a hint is already shown, so it skips the ordinary check and takes the
  // steps below instead.
  if (!fromHint || !(*line)->isShown) return CheckAnswer(checkWord);
  ApplyHintToLine(*line, (*line)->cells.back());
  // The order counts: this may add a point, the bar then reads the points, and the check for the
  // end of the level comes last.
  UpdateOverlayUI(*line, true);
  UpdateProgressBar();
  CheckGameComplete();
}

bool WGDailyChallengeWordRegion::RefuseAsTooShort(const std::string& word) {
  const DailyChallengeDefinition* const dailyChallengeDefinition =
      WGDailyChallengeManager::Instance()->challengeDefinition();
  const int shortest = dailyChallengeDefinition ? dailyChallengeDefinition->MinRequiredLength : 0;
  // With a minimum of 4, a word of three letters is refused. An empty word is not refused here,
  // nor is any word when there is no definition, as the minimum is then 0.
  if (word.empty() || static_cast<int>(LetterCount(word)) >= shortest) return false;
  if (TextPreview* const textPreview = TextPreview::instance()) {
    textPreview->SetWrongColor();
    textPreview->FadeOut();
  }
  PlaySound(GeneralClip::WordIncorrect);
  if (WGDailyChallengeMainController* const controller =
          WGDailyChallengeMainController::SpecificInstance())
    controller->ShowMessage(Format(
        Localization::Localize("word_length_message", "Make words with at least\n{0} LETTERS"),
        shortest));
  return true;
}

// ---- a line that was put away ----

void WGDailyChallengeWordRegion::BringIntoView(LineWord& line) {
  // A line in view needs no new layout. One that was put away is switched on now, and the cells
  // are measured at the end of the frame.
  if (line.object()->active()) return;
  line.object()->SetActive(true);
  line.MakeVisible(true);
  StartRoutine(CalculateCellSizeNextFrame());
}

Routine WGDailyChallengeWordRegion::CalculateCellSizeNextFrame() {
  co_await EndOfFrame();
  cellSize = CalculateCellSizeForLines();
  for (LineWord* const line : lines) {
    // All lines get the same size, not just the one brought back, so that columns and rows still
    // fit each other.
    line->cellSize = cellSize;
    line->SetLineWidth();
    line->ReBuild();
    line->MakeVisible(true);
  }
  // A column has one gap fewer than letters. With 12 letters across 2 columns there are 10 gaps,
  // and one stretch of air between the columns. Half of the width left over becomes the margin.
  const float cellsInWidth = float(maxCellInWidth) + gap() * float(maxCellInWidth - numCol) +
                             columnAir * float(numCol - 1);
  startFirstColX = (getSafeAreaRect().size().x - cellsInWidth * cellSize) / 2;
  SetLinesPosition();
}

// Lines that are put away keep their rows, and each column has room for the longest answer.
float WGDailyChallengeWordRegion::CalculateCellSizeForLines() const {
  // Starts at 1, so that the count of gaps is not negative when no line is active.
  int longestAnswer = 1;
  for (const LineWord* const line : lines)
    if (line->object()->active()) longestAnswer = std::max(longestAnswer, line->numLetters);
  const Vec2 regionSize = getSafeAreaRect().size();
  // Measured with the cell size from before this call, as the new one is not known yet.
  const float spacing = std::max(gap(), rowAir) * cellSize;
  const auto rows = float(numRow), columns = float(numCol), letters = float(longestAnswer);
  const float cellsInWidth =
      columns * (letters + gap() * (letters - 1)) + columnAir * (columns - 1);
  // The tightest limit wins. With 2 columns, 5 letters, a gap of 0.1 and column air of 0.8, the
  // width is 11.6 cells, so 600 units allow about 51.7. If the height allows 58, the result is
  // 51.7, unless largestCell is smaller.
  return std::min(
      {(regionSize.y - spacing * (rows - 1)) / rows, regionSize.x / cellsInWidth, largestCell});
}

// ---- saving ----

static constexpr std::string_view kOldProgress = "challenge_lvl_prog";

void WGDailyChallengeWordRegion::SaveLevelProgress() {
  // The board may hold a level that is no longer the manager's current one, and saving it would
  // mix up two levels. A completed level is left as it is.
  if (currentLevel().gameLevel != gameLevel || gameLevel->completed) return;
  // The answers come first, then one entry for each line in board order, so a line's entry is at
  // its index plus one.
  gameLevel->levelProgress = {gameLevel->answers};
  for (const LineWord* const line : lines) gameLevel->levelProgress.push_back(line->GetProgress());
  currentLevel().Save();
}

// Marks letters from the front: a five-letter answer with 2 revealed gives 11000. A negative
// number gives only zeros, and 9 gives 11111.
std::string WGDailyChallengeWordRegion::SerializeAnswer(std::string_view answer, int revealed) {
  std::string flags(LetterCount(answer), '0');
  std::fill_n(flags.begin(), std::clamp<int>(revealed, 0, std::ssize(flags)), '1');
  return flags;
}

Json WGDailyChallengeWordRegion::LoadLevelProgress() {
  // Reads only the old key; SaveLevelProgress writes into the level instead.
  return Prefs::GetJson(kOldProgress);
}

void WGDailyChallengeWordRegion::ClearLevelProgress() {
  Prefs::DeleteKey(kOldProgress);
}

// ---- for the debug page ----

void WGDailyChallengeWordRegion::Hack_GrantWord() {
  if (const std::vector<int> open = OpenLines(); !open.empty())
    CheckAnswer(lines[Random().Pick(open)]->answer);
}

void WGDailyChallengeWordRegion::Hack_GrantSunMoonWord() {
  if (currentWord) CheckAnswer(currentWord->answer);
}

void WGDailyChallengeWordRegion::Hack_CompleteLevel(bool) {
  // As many rounds as there are lines, each with a random unsolved one. When none is left, the
  // remaining rounds do nothing.
  for (size_t i = 0; i < lines.size(); ++i) Hack_GrantWord();
}

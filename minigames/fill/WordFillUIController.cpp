/*
 * Draws the board, follows a finger across its cells and judges the word when the finger lifts.
 * BeginPath, FollowPath and EndPath keep the current path in spelling; Judge then compares its
 * word and its set of cells with the answers, the paths already used and the word list. An
 * accepted answer marks its cells as used, and the board is won when no other cells remain.
 * Meanwhile OnUpdate runs the clock and redraws time, lives, word and thread. Time limit, lives
 * and word list belong to the manager, which is also told of the result.
 */
#include "minigames/fill/WordFillUIController.h"

#include "common/Extensions.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Line.h"
#include "engine/ui/layout/Grid.h"
#include "minigames/fill/WordFillFTUXManager.h"
#include "minigames/fill/WordFillManager.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "ui/windows/backdrop/BlurCanvas.h"

#include <algorithm>

namespace KVQ::Minigames::WordFill {

DESCRIBE(WordFillUIController, Component) {
  REQUIRED(pauseCanvas, blur, blurCanvas, lifeMeter, lifeGainIndicator, lifeCountIndicator1,
           lifeCountIndicator2, lifeCountIndicator3, categoryText, spellingWord, boardTransform,
           boardLetter, pauseButton, quitButton, resumeButton, thread, confetti);
  FIELDS(cloths);
}

static constexpr float kBonusSeconds = 5, kShownSeconds = 2;
// The values go to PlayButtonSound as plain numbers, so their order must not change.
enum ButtonClip { kClick, kLetter, kAccepted, kRefused };

static WordFillManager& Game() {
  return *WordFillManager::Instance();
}

static WordFillFTUXManager& Tutorial() {
  return *WordFillFTUXManager::Instance();
}

void WordFillUIController::InitKestrelSingleton() {
  quitButton->clicked.Add(this, &WordFillUIController::OnClick_Quit);
  resumeButton->clicked.Add(this, &WordFillUIController::OnClick_Resume);
  // Without a session the scene's own pause button drives the same toggle.
  MinigameManager* const session = MinigameManager::Instance();
  // The frame passes on the top bar's button and the back key alike.
  (session ? session->OnPauseClicked : pauseButton->clicked).Add(this, [this] {
    pauseCanvas->active() ? OnClick_Resume() : OnClick_Pause();
  });
}

// ---- a board ----

void WordFillUIController::StartLevel(const WordFillLevel& level) {
  // Comes before the new layout because closing the pause drops the path, and that touches cells
  // of the old board.
  ShowPause(false);
  currentLevel = level;
  remainingTime = Game().playerLevelTime;
  categoryText->SetText(Game().playerLevelCategory);
  usedPaths.clear();
  // The path holds plain pointers to cells that LayOutBoard is about to destroy, so it has to be
  // emptied first.
  spelling.clear();
  overlay = false;
  extraWordBonusDisplay = completedWordDisplay = 0;
  confetti->SetActive(false);
  LayOutBoard();
  RefreshPlayerDisplay();
  // Comes last: it may raise the overlay that was cleared above, and its hand needs the new cells.
  Tutorial().FtuxProceed();
}

void WordFillUIController::LayOutBoard() {
  allLetters.clear();
  DestroyChildren(boardTransform);
  boardTransform->Get<Grid>()->SetColumns(currentLevel.width);
  // Cells are made row by row, so the position in allLetters is x + y * width. GetGridPos and the
  // answer paths depend on that.
  for (int y = 0; y < currentLevel.height; ++y)
    for (int x = 0; x < currentLevel.width; ++x) {
      SceneObject* const cell = SceneObject::Copy(boardLetter, boardTransform);
      cell->SetName(Concat("Cell", allLetters.size()));
      allLetters.push_back(cell->Get<WFLetter>());
      allLetters.back()->SetLetter(currentLevel.At(x, y));
      allLetters.back()->SetGridPos(x, y);
      allLetters.back()->pressed.Add(this, &WordFillUIController::BeginPath);
      allLetters.back()->dragged.Add(this, &WordFillUIController::FollowPath);
      allLetters.back()->lifted.Add(this, &WordFillUIController::EndPath);
      // The delay grows with x + y, so the cells bounce in a diagonal wave; cell (2,1) starts
      // after 0.09 seconds.
      Tween::PunchScale(cell, {-0.3f, -0.3f}, 0.25f, 1).SetDelay(0.03f * float(x + y));
    }
  SceneObject* const frame = boardTransform->parent();
  const Vec2 cells =
      boardLetter->size() * Vec2{float(currentLevel.width), float(currentLevel.height)};
  frame->SetSize(cells - boardTransform->sizeDelta());
  const Vec2 room = frame->parent()->size();
  // Shrinks the frame to the tighter of the two directions but does not enlarge it. A frame of 800
  // by 500 in a room of 600 by 600 gets 0.75.
  frame->SetScale(std::min({1.f, room.x / frame->width(), room.y / frame->height()}));
}

bool WordFillUIController::IsPlaying() const {
  return Game().TakesMoves();
}

SceneObject* WordFillUIController::GetGridPos(int x, int y) const {
  return allLetters[x + y * currentLevel.width]->object();
}

void WordFillUIController::OnUpdate() {
  // Under the overlay or while held, the clock, both display countdowns and the redraw all stand
  // still.
  if (overlay || IsHeld()) return;
  extraWordBonusDisplay -= Time::delta();
  completedWordDisplay -= Time::delta();
  if (IsPlaying()) {
    // The tutorial stops only the clock; the bonus and word displays still run down.
    if (!Tutorial().ftux) remainingTime -= Time::delta();
    if (remainingTime <= 0) RunOutOfTime();
  }
  RefreshPlayerDisplay();
}

void WordFillUIController::RunOutOfTime() {
  // Frees the selected cells first, so no half-traced word stays lit after the loss.
  DropPath();
  Game().LostLife();
  Tween::Shake(boardTransform->parent(), Vec2{20, 0}, 0.5f);
  Audio().PlayGameSpecificSound("Lose", 0);
}

void WordFillUIController::CheckWin() {
  // Looks at the cells and not at the number of used paths, since usedPaths holds extra words too.
  if (!std::ranges::all_of(allLetters, &WFLetter::IsUsed)) return;
  Game().BeatLevel();
  Audio().PlayGameSpecificSound("Win", 0);
}

void WordFillUIController::RefreshPlayerDisplay() {
  lifeCountIndicator1->SetAlive(Game().playerLives >= 1);
  lifeCountIndicator2->SetAlive(Game().playerLives >= 2);
  lifeCountIndicator3->SetAlive(Game().playerLives >= 3);
  lifeMeter->SetValue(std::clamp(remainingTime / Game().playerLevelTime, 0.f, 1.f));
  lifeGainIndicator->SetActive(extraWordBonusDisplay > 0);
  // A judged word stays on show until its time is over. After that the label follows the current
  // path and is blank when there is none.
  if (completedWordDisplay <= 0) spellingWord->SetText(SpelledWord());
  std::vector<Vec2> points;
  // The thread is drawn in its own coordinates, so the cells' world positions are converted. An
  // empty path clears it.
  for (const WFLetter* const cell : spelling)
    points.push_back(thread->object()->FromWorld(cell->object()->worldPosition()));
  thread->SetPoints(points);
}

// ---- the path ----

void WordFillUIController::BeginPath(const Pointer& finger) {
  WFLetter* const cell = GetTouchedLetter(finger.position);
  // A path that is already under way blocks a second finger from starting another.
  if (!IsPlaying() || !spelling.empty() || !cell || !cell->IsAvailable) return;
  finger_ = finger.finger;
  Append(cell);
}

void WordFillUIController::FollowPath(const Pointer& finger) {
  if (spelling.empty() || finger.finger != finger_ || !IsPlaying()) return;
  if (WFLetter* const cell = GetTouchedLetter(finger.position)) MoveOnto(cell);
}

void WordFillUIController::EndPath(const Pointer& finger) {
  // Takes in the place of the lift first, so a last cell reached just then still counts. If moves
  // are no longer taken, the path is dropped unjudged.
  FollowPath(finger);
  if (finger.finger == finger_) IsPlaying() ? Judge() : DropPath();
}

WFLetter* WordFillUIController::GetTouchedLetter(Vec2 place) const {
  for (WFLetter* const cell : allLetters)
    if (cell->object()->worldRect().Contains(place)) return cell;
  return nullptr;
}

// SetSelected also ends the cell's availability, which keeps it from entering the path twice.
// Clearing the countdown lets the new word replace the last judged one.
void WordFillUIController::Append(WFLetter* cell) {
  spelling.push_back(cell);
  cell->SetSelected();
  completedWordDisplay = 0;
  Audio().PlayButtonSound(kLetter);
}

// Extends the path to a free neighbour, or takes back one letter when the finger returns to the
// cell before. On C, A, T, moving to A removes T, while touching C does nothing. The path must not
// be empty.
void WordFillUIController::MoveOnto(WFLetter* cell) {
  if (cell->IsAvailable && cell->IsAdjacent(*spelling.back())) return Append(cell);
  if (spelling.size() < 2 || cell != spelling[spelling.size() - 2]) return;
  spelling.back()->SetAvailable();
  spelling.pop_back();
}

void WordFillUIController::DropPath() {
  // The path is emptied before the loop, while the cells to be freed are kept in the temporary
  // copy.
  for (WFLetter* const cell : std::exchange(spelling, {})) cell->SetAvailable();
}

std::string WordFillUIController::SpelledWord() const {
  std::string word;
  for (const WFLetter* const cell : spelling) word += cell->Letter();
  return word;
}

// As a set the path loses its order, so it can be compared directly with the answer paths. On a
// board 3 wide, (1,0), (0,0), (0,1) becomes 0, 1, 3.
std::set<int> WordFillUIController::ConstructSpellingPath() const {
  std::set<int> path;
  for (const WFLetter* const cell : spelling)
    path.insert(cell->gridX + cell->gridY * currentLevel.width);
  return path;
}

// ---- judging ----

bool WordFillUIController::ContainsPath(const std::vector<std::set<int>>& paths,
                                        const std::set<int>& path) {
  return std::ranges::find(paths, path) != paths.end();
}

void WordFillUIController::Judge() {
  completedWordDisplay = kShownSeconds;
  // A press on a used cell starts no path, yet its lift comes here when the finger number equals
  // the last one.
  if (spelling.empty()) return;
  const std::string word = SpelledWord();
  const std::set<int> path = ConstructSpellingPath();
  spellingWord->SetText(word);
  // Outside the tutorial, and in its blank phases, the word is compared with itself and is
  // allowed.
  const bool allowed = word == Tutorial().RequiredFtuxAnswer().value_or(word);
  const bool isAnswer = std::ranges::count(currentLevel.answers, word) > 0;
  // Both must fit. An answer spelled over cells that form no answer path goes on below and counts
  // as an extra word, as taking those cells could make the board impossible to finish.
  if (allowed && isAnswer && ContainsPath(currentLevel.answerPaths, path))
    return AcceptAnswer(path);

  // Word and path were copied above, so the cells can be freed here for both outcomes below.
  DropPath();
  // Paths are compared without order, so after NET as an extra word, TEN over the same three cells
  // is refused.
  if (!allowed || ContainsPath(usedPaths, path) ||
      !(isAnswer || Game().IsValidWord(ToLower(word)))) {
    // Finishes a shake that is still running, so that two do not overlap on the label.
    Tween::CompleteAll(spellingWord->object());
    Tween::Shake(spellingWord->object(), Vec2{16, 0}, 0.35f);
    return Audio().PlayButtonSound(kRefused);
  }
  GainExtraWordBonus();
  Audio().PlayButtonSound(kAccepted);
  usedPaths.push_back(path);
  // In the tutorial this is how HOW moves on to the end. An answer traced over other cells earns
  // the bonus but leaves the phase alone.
  if (!isAnswer) Tutorial().FtuxProceed();
}

void WordFillUIController::AcceptAnswer(const std::set<int>& path) {
  const auto& paths = currentLevel.answerPaths;
  // The path must be one of the answer paths. Its position picks the cloth, starting over when
  // there are more answers than cloths: answer 5 of 4 cloths takes cloth 1.
  const size_t answer = std::ranges::find(paths, path) - paths.begin();
  float delay = 0;
  for (WFLetter* const cell : std::exchange(spelling, {})) {
    cell->SetUsed();
    // The delay is raised before it is passed, so the letters are sewn after 0.04, 0.08, 0.12
    // seconds and so on.
    cell->Sew(cloths.empty() ? Color() : cloths[answer % cloths.size()], delay += 0.04f);
  }
  Audio().PlayButtonSound(kAccepted);
  usedPaths.push_back(path);
  // Needs the cells marked as used above.
  CheckWin();
  Tutorial().FtuxProceed();
}

void WordFillUIController::GainExtraWordBonus() {
  extraWordBonusDisplay = kShownSeconds;
  // The bonus cannot lift the clock above the level's full time: 28 seconds out of 30 become 30,
  // not 33.
  remainingTime = std::min(remainingTime + kBonusSeconds, Game().playerLevelTime);
  Tween::Scale(lifeGainIndicator, 1, 0.3f).From(Vec2{}).SetEase(Ease::kOutBack);
}

// ---- pause ----

void WordFillUIController::ShowPause(bool paused) {
  // Returns when nothing changes, so starting a board that was not paused neither stops the blur
  // again nor drops a path.
  if (paused == pauseCanvas->active()) return;
  blur->SetActive(paused);
  paused ? blurCanvas->DoBlur() : blurCanvas->StopBlur();
  pauseCanvas->SetActive(paused);
  // Runs on pausing and on resuming, so a word has to be traced anew after a pause.
  DropPath();
}

void WordFillUIController::OnClick_Pause() {
  Audio().PlayButtonSound(kClick);
  ShowPause(true);
}

void WordFillUIController::OnClick_Resume() {
  Audio().PlayButtonSound(kClick);
  ShowPause(false);
}

void WordFillUIController::OnClick_Quit() {
  if (auto* const session = MinigameManager::Instance()) session->HandleHomeClicked(false);
}

}  // namespace KVQ::Minigames::WordFill

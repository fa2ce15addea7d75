/*
 * Runs the tutorial as a row of numbered phases spread over the first two boards. SetLevel puts
 * the phase just before a board's first step, and FtuxProceed, called when the board starts and
 * after a wanted word, moves on by one. Each step covers the screen with the overlay, shows its
 * message and hand from a routine, and then lifts the overlay. After the last phase, or on a later
 * board, EndFTUX switches everything off and the clock may run.
 */
#include "minigames/fill/WordFillFTUXManager.h"

#include "common/Localization.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/fill/WordFillUIController.h"

namespace KVQ::Minigames::WordFill {

DESCRIBE(WordFillFTUXManager, Component) {
  REQUIRED(FTUXText, FTUXHand);
}

// By phase. Each board begins in a phase without anything, and its start moves on from there.
static constexpr int kPhases = 5;
// Board 0 goes through phases 1 and 2, and finding TAN moves on to the blank phase 3. Board 1
// starts from 3 and asks for HOW, which is not among its answers but an extra word.
static constexpr std::string_view kAnswers[kPhases] = {"", "RED", "TAN", "", "HOW"};
// Column and row of the three letters, in spelling order. RED on the rows ERT and DNA is (1,0),
// (0,0), (0,1). These must match the boards in WordFillFtuxLevel.
static constexpr int ftuxLetterPos[kPhases][3][2] = {
    {}, {{1, 0}, {0, 0}, {0, 1}}, {{2, 0}, {2, 1}, {1, 1}}, {}, {{1, 0}, {1, 1}, {0, 1}}};

static std::string Message(int phase) {
  const std::string ftuxMessages[kPhases] = {
      "", Localization::Localize("fill_find_words", "Find words that match the theme"),
      Localization::Localize("fill_every_word", "Complete levels by finding every word"), "",
      Localization::Localize("fill_extra_words", "Extra words award more time!")};
  return ftuxMessages[phase];
}

// Call this before the board starts, because the start calls FtuxProceed and that counts up from
// the phase set here.
void WordFillFTUXManager::SetLevel(int level) {
  if (!IsFtuxLevel(level)) return EndFTUX();
  ftux = true;
  ftuxPhase = level == 0 ? 0 : 3;
  SetEnabled(true);
}

void WordFillFTUXManager::FtuxProceed() {
  if (!ftux) return;
  if (++ftuxPhase >= kPhases) return EndFTUX();
  // Stops the routine of the step before, which could otherwise show its hand or lift the overlay
  // in the middle of this one.
  HideStep();
  Screen().SetOverlay(true);
  StartRoutine(ShowFTUXElements());
}

std::optional<std::string> WordFillFTUXManager::RequiredFtuxAnswer() const {
  // The ftux test has to come first: after the end ftuxPhase is 5, one past the last entry of
  // kAnswers.
  if (!ftux || kAnswers[ftuxPhase].empty()) return {};
  return std::string(kAnswers[ftuxPhase]);
}

std::vector<SceneObject*> WordFillFTUXManager::HandCells() const {
  std::vector<SceneObject*> cells;
  for (const auto& [x, y] : ftuxLetterPos[ftuxPhase]) cells.push_back(Screen().GetGridPos(x, y));
  return cells;
}

// Frees the board 1.5 seconds after the step began. A blank phase shows neither card nor hand but
// still waits and lifts the overlay.
Routine WordFillFTUXManager::ShowFTUXElements() {
  co_await Seconds(0.5);
  FTUXText->SetText(Message(ftuxPhase));
  FTUXText->object()->parent()->SetActive(!FTUXText->text().empty());
  co_await Seconds(1);
  const std::vector<SceneObject*> cells = HandCells();
  if (!FTUXText->text().empty()) ShowHand(cells[0], cells[1], cells[2]);
  Screen().SetOverlay(false);
}

void WordFillFTUXManager::HideStep() {
  StopAllRoutines();
  FTUXText->object()->parent()->SetActive(false);
  HideHand();
}

void WordFillFTUXManager::EndFTUX() {
  ftux = false;
  SetEnabled(false);
  HideStep();
}

// ---- the hand ----

void WordFillFTUXManager::ShowHand(const SceneObject* one, const SceneObject* two,
                                   const SceneObject* three) {
  start_ = one->worldPosition();
  bend_ = two->worldPosition();
  end_ = three->worldPosition();
  animatingCurve = true;
  // Starting below zero gives the hand 0.4 seconds to fade in at the first letter before it moves.
  curveTime = -curveFade;
  FTUXHand->SetActive(true);
  PlaceHand();
}

void WordFillFTUXManager::HideHand() {
  FTUXHand->SetActive(false);
  animatingCurve = false;
}

void WordFillFTUXManager::OnUpdate() {
  if (!animatingCurve) return;
  curveTime += Time::delta();
  // One round runs from -0.4 to 1.7 seconds and then begins again.
  if (curveTime > curveEnd + curveFade) curveTime = -curveFade;
  PlaceHand();
}

// Before and after its curve the hand is lifted: larger and fainter.
void WordFillFTUXManager::PlaceHand() const {
  const float onCurve = std::clamp(curveTime, 0.f, curveEnd), t = onCurve / curveEnd;
  const float lifted = std::abs(curveTime - onCurve);
  // A quadratic curve with the middle letter as its control point, so the hand bends towards that
  // letter without passing through it. At a curve time of -0.4 the scale is 1.4 and the alpha 0.2.
  FTUXHand->SetWorldPosition(Lerp(Lerp(start_, bend_, t), Lerp(bend_, end_, t), t));
  FTUXHand->SetScale(1 + lifted);
  FTUXHand->Get<Image>()->SetAlpha(1 - 2 * lifted);
}

}  // namespace KVQ::Minigames::WordFill

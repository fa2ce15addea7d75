#include "minigames/balloons/WordBalloonUIController.h"

#include "common/Localization.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/balloons/WordBalloonFTUXPointer.h"
#include "minigames/balloons/WordBalloonGrid.h"
#include "minigames/balloons/WordBalloonManager.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"

namespace KVQ::Minigames::WordBalloon {

using This = WordBalloonUIController;
static const auto described = Describe<This, Component>("WordBalloonUIController")
                                  .Required("checkpointSlider", &This::checkpointSlider)
                                  .Required("categoryLabel", &This::categoryLabel)
                                  .Required("letterGrid", &This::letterGrid)
                                  .Required("levelCompleteOverlay", &This::levelCompleteOverlay)
                                  .Required("hintButton", &This::hintButton)
                                  .Required("flyoutGroup", &This::flyoutGroup)
                                  .Required("flyoutLabel", &This::flyoutLabel)
                                  .Required("pauseButton", &This::pauseButton)
                                  .Required("pauseOverlayGroup", &This::pauseOverlayGroup)
                                  .Required("ftuxPointer", &This::ftuxPointer)
                                  .Required("ftuxMessageBlurb", &This::ftuxMessageBlurb)
                                  .Required("resetBoardButton", &This::resetBoardButton)
                                  .Required("newBoardButton", &This::newBoardButton)
                                  .Required("screen", &This::screen)
                                  .Function("Resume", &This::Resume)
                                  .Function("Quit", &This::Quit);

static WordBalloonManager& Game() {
  return *WordBalloonManager::Instance();
}

static MinigameAudioController& Audio() {
  return *MinigameAudioController::Instance();
}

static Tween FadeIn(FadeGroup* group, float seconds) {
  Tween::KillAll(group->object());
  group->SetAlpha(0);
  group->object()->SetActive(true);
  return Tween::Alpha(group->object(), 1, seconds);
}

static Tween FadeOut(const FadeGroup* group, float seconds) {
  SceneObject* const object = group->object();
  return Tween::Alpha(object, 0, seconds).OnComplete([object] { object->SetActive(false); });
}

void This::OnStart() {
  Game().OnMinigameBegin.Add(this, &This::OnMinigameBegin);
  Game().OnMinigameEnd.Add(this, &This::OnMinigameEnd);
  Game().OnLevelComplete.Add(this, &This::OnLevelComplete);
  hintButton->clicked.Add(this, &This::OnHintClicked);
  resetBoardButton->clicked.Add(this, [this] { OnBoardButton(&Game().CurrentLevelData); });
  newBoardButton->clicked.Add(this, [this] { OnBoardButton(nullptr); });
  if (MinigameManager* const session = MinigameManager::Instance()) {
    session->OnContinueMinigame.Add(this, [this] { StartOver(&Game().CurrentLevelData); });
    session->OnRestartMinigame.Add(this, &This::ProceedToNewLevel);
    session->OnCheckpointRankUpContinue.Add(this, &This::ProceedToNewLevel);
    session->OnPauseClicked.Add(this, &This::OnPauseClicked);
    session->TogglePopupWindow.Add(this, [this](bool up) { screen->SetAlpha(up ? 0 : 1); });
  } else {
    pauseButton->clicked.Add(this, &This::OnPauseClicked);
  }
  checkpointSlider->UpdateUI();
  Audio().StartMusic();
}

// ---- a level ----

void This::StartOver(const WordBalloonLevelData* level) {
  result_.Stop();
  EndFTUX();
  flyoutGroupSeq.Kill();
  flyoutGroup->object()->SetActive(false);
  Tween::Alpha(letterGrid->object(), 0, 0.5f);
  Game().InitializeGame(level);
  Game().BeginGame();
}

// A level that has been won or lost stays so.
void This::OnBoardButton(const WordBalloonLevelData* level) {
  if (!result_.running() && !IsHeld()) StartOver(level);
}

void This::OnMinigameBegin() {
  const WordBalloonLevelData& level = Game().CurrentLevelData;
  FadeOut(levelCompleteOverlay, 0.1f);
  checkpointSlider->UpdateUI();
  categoryLabel->SetText(level.category);
  letterGrid->Get<FadeGroup>()->SetAlpha(1);
  letterGrid->ClearGrid();
  letterGrid->CreateGrid(level.gridData, level.columnLimit);
  Audio().PlayGameSpecificSound("Inflate");
  for (const auto& button : {hintButton, resetBoardButton, newBoardButton})
    button->object()->SetActive(!Game().IsFTUX());
  if (Game().IsFTUX()) StartFTUX();
}

void This::OnLevelComplete() {
  result_ = StartRoutine(Win());
}

void This::OnMinigameEnd() {
  result_ = StartRoutine(Lose());
}

Routine This::Win() {
  FadeIn(levelCompleteOverlay, 0.1f);
  Audio().PlayGameSpecificSound("Win");
  co_await Seconds(kResultSeconds);
  result_ = {};
  MinigameManager* const session = MinigameManager::Instance();
  if (session && session->HandleLevelComplete())
    levelCompleteOverlay->object()->SetActive(false);
  else
    ProceedToNewLevel();
}

Routine This::Lose() {
  Audio().PlayGameSpecificSound("Lose");
  co_await Seconds(kResultSeconds);
  if (MinigameManager* const session = MinigameManager::Instance()) session->HandleLevelFailed();
}

void This::OnHintClicked() {
  if (!Game().TakesInput()) return;
  const std::vector<int> word = letterGrid->GetSolvableSlotSequence();
  if (word.empty())
    return ShowFlyoutStatus(Localization::Localize("balloons_no_hints", "No hints found!"));
  letterGrid->HighlightSlots(word);
  Audio().PlayGameSpecificSound("Hint");
}

void This::ShowFlyoutStatus(const std::string& message) {
  flyoutLabel->SetText(message);
  flyoutGroupSeq.Kill();
  const Tween appear = FadeIn(flyoutGroup, 0.1f);
  flyoutGroupSeq = Sequence(this).Append(appear).Wait(2.5f).Append(FadeOut(flyoutGroup, 0.3f));
}

// ---- pause ----

// Not while a result is on its way: quitting then would lose it.
void This::OnPauseClicked() {
  if (pauseOverlayGroup->object()->active()) return Resume();
  if (result_.running()) return;
  FadeIn(pauseOverlayGroup, 0.15f);
  Audio().PlayButtonSound();
}

void This::Resume() {
  pauseOverlayGroup->object()->SetActive(false);
  Audio().PlayButtonSound();
}

void This::Quit() {
  if (!pauseOverlayGroup->object()->active()) return;
  pauseOverlayGroup->object()->SetActive(false);
  if (auto* const frame = MinigamesUIController::Instance()) frame->ShowGameOver();
}

// ---- the tutorial ----

void This::StartFTUX() {
  letterGrid->OnWordProcessed.AddOnce(this, &This::OnFTUXWordProcessed);
  ftuxHighlightTween = Tween::Delay(this, 0.1f, {this, &This::ShowFTUXStep});
}

void This::ShowFTUXStep() {
  const size_t found = Game().CurrentLevelData.requiredWords.size() - Game().RemainingWords.size();
  const bool guided = found < 2;
  FtuxSetGridInteractable(!guided, {});
  ftuxMessageBlurb->object()->parent()->SetActive(guided);
  ftuxMessageBlurb->SetText(
      found == 0
          ? Localization::Localize("balloons_find_words", "Find words to pop Balloons")
          : Localization::Localize("balloons_pop_all", "Pop every Balloon to complete the level"));
  ftuxHighlightTween = Tween::Delay(this, guided ? 0.1f : 3, [this] {
    FtuxHighlightAction(letterGrid->GetSolvableSlotSequence());
  });
}

void This::FtuxHighlightAction(const std::vector<int>& slotSequence) const {
  if (slotSequence.empty()) return;
  FtuxSetGridInteractable(false, slotSequence);
  ftuxPointer->object()->SetActive(true);
  ftuxPointer->MoveAlong(letterGrid->GetSlotFromUid(slotSequence.front())->object(),
                         letterGrid->GetSlotFromUid(slotSequence.back())->object(), 1,
                         Loop::kRestart, Ease::kLinear);
}

void This::FtuxSetGridInteractable(bool blanketState, const std::vector<int>& exclusionList) const {
  for (const auto& [id, slot] : letterGrid->LetterSlots())
    slot->letterTile->interactable = blanketState != (std::ranges::count(exclusionList, id) > 0);
}

void This::OnFTUXWordProcessed(bool isWordValid, const std::string&) {
  if (!isWordValid) return;
  HidePointer();
  Game().RemainingWords.empty() ? EndFTUX() : ShowFTUXStep();
}

void This::HidePointer() {
  ftuxHighlightTween.Kill();
  ftuxPointer->Stop();
  ftuxPointer->object()->SetActive(false);
}

void This::EndFTUX() {
  letterGrid->OnWordProcessed.Remove(this);
  ftuxMessageBlurb->object()->parent()->SetActive(false);
  HidePointer();
}

}  // namespace KVQ::Minigames::WordBalloon

#include "events/puzzle/PuzzlePopups.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/EventHooks.h"
#include "events/frame/goal/Prize.h"
#include "events/frame/kit/EventSound.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/puzzle/PuzzleCollectionHandler.h"
#include "events/puzzle/PuzzleCollectionUIController.h"

using Handler = PuzzleCollectionHandler;
using Progress = WGPuzzleProgressPopup;
using Complete = WGPuzzleCompletePopup;

static const auto describedProgress =
    Describe<Progress, Component>("WGPuzzleProgressPopup")
        .Required("puzzleImage", &Progress::puzzleImage)
        .Required("puzzleBoard", &Progress::puzzleBoard)
        .Required("description", &Progress::description)
        .Required("puzzleTimeEnds", &Progress::puzzleTimeEnds)
        .Required("piecesText", &Progress::piecesText)
        .Required("reward", &Progress::reward)
        .Field("revealingPuzzlePieceSpeed", &Progress::revealingPuzzlePieceSpeed);
static const auto describedComplete = Describe<Complete, Component>("WGPuzzleCompletePopup")
                                          .Required("puzzleImage", &Complete::puzzleImage)
                                          .Required("collectButton", &Complete::collectButton)
                                          .Required("reward", &Complete::reward);

// ---- the puzzle so far ----

void Progress::OnCreated() {
  EventWindow& window = *Get<EventWindow>();
  window.refreshed.Add(this, &Progress::UpdatePuzzleEndTime);
  window.refreshed.Add(this, &Progress::ShowPicture);
  window.playButton->clicked.Add(this, &Progress::OnClick_EarnPuzzlePieces);
}

void Progress::OnEnabled() {
  if (!Handler::Instance) return;
  UpdatePuzzleBoard();
  UpdateRewardInfo();
}

// It may arrive while the window is open.
void Progress::ShowPicture() {
  if (!puzzleImage->sprite())
    puzzleImage->SetSprite(Handler::PictureOf(Handler::CurrentPuzzleName()));
}

void Progress::UpdatePuzzleBoard() {
  ShowPicture();
  piecesText->SetText(Handler::Instance->GetGameButtonText());
  const Handler::Tiles tiles = Handler::CurrentTiles(), fresh = Handler::NewPuzzlePieces();
  for (size_t i = 0; i < tiles.size(); ++i) puzzleBoard->child(i)->SetActive(tiles[i] != 1);
  for (const int tile : fresh)
    if (SceneObject* const cover = puzzleBoard->child(tile))
      StartRoutine(FadeOutPuzzlePiece(cover));
  if (!fresh.empty()) PlayEventSound("PuzzleReveal");
  Handler::NewPuzzlePieces.Set({});
}

Routine Progress::FadeOutPuzzlePiece(Ref<SceneObject> cover) {
  cover->SetActive(true);
  co_await Tween::Alpha(cover, 0, 1 / revealingPuzzlePieceSpeed).SetEase(Ease::kLinear);
  cover->SetActive(false);
}

static std::string Task(Handler& handler) {
  const GameEcon& econ = *App::getGameEcon();
  switch (Handler::Prize().type) {
    case GameEventRewardType::BonusWheel:
      return Format(Localization::Localize("puzzle_event_bonus_wheel_desc",
                                           "Complete the Puzzle for a chance to earn up to {0} "
                                           "Coins or {1} #currency on the Bonus Wheel!"),
                    econ.maxBonusGameWheelAwardCoins(),
                    econ.maxBonusGameWheelAwardGoldenCurrency());
    case GameEventRewardType::BonusSlots:
      return Localization::Localize("puzzle_event_bonus_slots_desc",
                                    "Complete the Puzzle for a chance to earn up to 900 Coins and "
                                    "#currency on the Bonus Spinner!");
    default:
      return Format(
          Localization::Localize("puzzle_time_popup_info",
                                 "Complete the Puzzle by {0} at {1} to earn bonus Rewards!"),
          handler.GetEventExpireDayOfWeek(), handler.GetEventExpireTime());
  }
}

void Progress::UpdateRewardInfo() {
  reward->Show(Handler::Prize());
  description->SetText(Task(*Handler::Instance));
}

void Progress::UpdatePuzzleEndTime() {
  const TimeSpan left = Handler::Instance->GetRemainingTime();
  puzzleTimeEnds->SetText(Concat(TwoDigits(left.days()), ":", left.Format("hh:mm:ss")));
}

// Besides what the button of every event does.
void Progress::OnClick_EarnPuzzlePieces() {
  if (auto* const board = PuzzleCollectionUIController::Instance(); board && board->IsFTUX())
    board->ShowToolTip();
}

// ---- a whole one ----

void Complete::OnCreated() {
  collectButton->clicked.Add(this, &Complete::OnClicked_Collect);
}

// The handler is at the next puzzle already.
void Complete::OnEnabled() {
  if (!Handler::RewardWaits()) return Close();
  puzzleImage->SetSprite(Handler::PictureOf(Handler::LastPuzzleName()));
  reward->Show(Handler::Prize());
  PlayEventSound("GoalReached");
}

static void ShowNextPuzzle() {
  if (Handler::Instance) MetaGame().ShowPanelryMonolith<Progress>(true);
}

void Complete::OnClicked_Collect() {
  collectButton->SetInteractable(false);
  if (!Handler::Instance || !Handler::RewardWaits()) return Close();
  const EventReward prize = Handler::Prize();
  const Action markRewarded(Handler::Instance.get(), &Handler::MarkRewarded);
  if (prize.isBonusGame()) {
    EventHooks::Get().playBonusGame({prize.type, std::string(Handler::PUZZLE_COLLECTION_EVENT_ID),
                                     markRewarded, &ShowNextPuzzle});
    return Close();
  }
  Get<EventWindow>()->collector->Collect({prize}, FREE_COIN_SOURCE, markRewarded,
                                         {this, &Complete::OnCoinsAnimFinished});
}

void Complete::OnCoinsAnimFinished() {
  ShowNextPuzzle();
  Close();
}

void Complete::Close() {
  Get<EventWindow>()->StepAside();
}

/*
 * Shows the picture behind its covers, fades the covers of newly won pieces and pays out the prize
 * of a whole picture. The progress window draws the board and the reward when it is enabled; each
 * refresh of its window updates the time left and asks for the picture while there is none. The
 * complete window closes at once if no reward waits. Otherwise its button starts the collector,
 * whose callback opens the progress window and then closes this one.
 */
#include "events/puzzle/PuzzlePopups.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/goal/Prize.h"
#include "events/frame/kit/BonusGameEcon.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/puzzle/PuzzleCollectionHandler.h"
#include "events/puzzle/PuzzleCollectionUIController.h"
#include "ui/audio/Play.h"

DESCRIBE(WGPuzzleProgressPopup, EventPopup) {
  REQUIRED(puzzleImage, puzzleBoard, description, puzzleTimeEnds, piecesText, reward);
  FIELDS(revealingPuzzlePieceSpeed);
}
DESCRIBE(WGPuzzleCompletePopup, EventPopup) {
  REQUIRED(puzzleImage, collectButton, reward);
}

// ---- the puzzle so far ----

void WGPuzzleProgressPopup::OnCreated() {
  window().refreshed.Add(this, &WGPuzzleProgressPopup::UpdatePuzzleEndTime);
  window().refreshed.Add(this, &WGPuzzleProgressPopup::ShowPicture);
  window().playButton->clicked.Add(this, &WGPuzzleProgressPopup::OnClick_EarnPuzzlePieces);
}

void WGPuzzleProgressPopup::OnEnabled() {
  // Both calls below use Instance without a test of their own.
  if (!PuzzleCollectionHandler::Instance) return;
  UpdatePuzzleBoard();
  UpdateRewardInfo();
}

// It may arrive while the window is open.
void WGPuzzleProgressPopup::ShowPicture() {
  // Asked again at each refresh only while the image is empty.
  if (!puzzleImage->sprite())
    puzzleImage->SetSprite(
        PuzzleCollectionHandler::PictureOf(PuzzleCollectionHandler::CurrentPuzzleName()));
}

void WGPuzzleProgressPopup::UpdatePuzzleBoard() {
  ShowPicture();
  piecesText->SetText(PuzzleCollectionHandler::Instance->GetGameButtonText());
  // The two lists share a type but not a meaning: tiles has a flag for each cover, 1 for
  // uncovered, while fresh has the indices of covers. With tiles starting 1, 0, 1 and fresh {2},
  // covers 0 and 2 are switched off, then 2 comes back to fade. Both are copied before the stored
  // list is emptied below.
  const PuzzleCollectionHandler::Tiles tiles = PuzzleCollectionHandler::CurrentTiles(),
                                       fresh = PuzzleCollectionHandler::NewPuzzlePieces();
  for (size_t i = 0; i < tiles.size(); ++i) puzzleBoard->child(i)->SetActive(tiles[i] != 1);
  // Must follow the loop above, which has just hidden these covers.
  for (const int tile : fresh)
    if (SceneObject* const cover = puzzleBoard->child(tile))
      StartRoutine(FadeOutPuzzlePiece(cover));
  if (!fresh.empty()) PlaySound("PuzzleReveal");
  // Emptied so that the next opening does not reveal the same pieces again.
  PuzzleCollectionHandler::NewPuzzlePieces.Set({});
}

Routine WGPuzzleProgressPopup::FadeOutPuzzlePiece(Ref<SceneObject> cover) {
  cover->SetActive(true);
  // The speed is alpha per second, so 0.5 gives 1 / 0.5 = 2 seconds. It has to be above 0.
  co_await Tween::Alpha(cover, 0, 1 / revealingPuzzlePieceSpeed).SetEase(Ease::kLinear);
  cover->SetActive(false);
}

// A weekday would be taken for that of this week.
static std::string TaskForCoins(PuzzleCollectionHandler& handler) {
  // With 9 days left the text counts days; with 6 it names the weekday and the time.
  if (const int days = handler.GetRemainingTime().days(); days >= 7)
    return Format(Localization::Localize("puzzle_time_popup_days",
                                         "Complete the Puzzle within {0} days to earn bonus "
                                         "Rewards!"),
                  days);
  return Format(Localization::Localize("puzzle_time_popup_info",
                                       "Complete the Puzzle by {0} at {1} to earn bonus Rewards!"),
                handler.GetEventExpireDayOfWeek(), handler.GetEventExpireTime());
}

static std::string Task(PuzzleCollectionHandler& handler) {
  const BonusGameEcon& econ = BonusGameEcon::Get();
  // The two bonus games get texts of their own, and all other prizes share the one about time. The
  // wheel's maxima are read at each call, so the text follows the econ.
  switch (PuzzleCollectionHandler::Prize().type) {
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
      return TaskForCoins(handler);
  }
}

void WGPuzzleProgressPopup::UpdateRewardInfo() {
  reward->Show(PuzzleCollectionHandler::Prize());
  description->SetText(Task(*PuzzleCollectionHandler::Instance));
}

void WGPuzzleProgressPopup::UpdatePuzzleEndTime() {
  puzzleTimeEnds->SetText(ClockText::Days(PuzzleCollectionHandler::Instance->GetRemainingTime()));
}

// Besides what the button of every event does.
void WGPuzzleProgressPopup::OnClick_EarnPuzzlePieces() {
  // There is no controller outside a game scene. With one, the tooltip is shown again only while
  // the help is still due.
  if (auto* const board = PuzzleCollectionUIController::Instance(); board && board->IsFTUX())
    board->ShowToolTip();
}

// ---- a whole one ----

void WGPuzzleCompletePopup::OnCreated() {
  collectButton->clicked.Add(this, &WGPuzzleCompletePopup::OnClicked_Collect);
}

// The handler is at the next puzzle already.
void WGPuzzleCompletePopup::OnEnabled() {
  // The flag is stored, so it can be read even without a handler, unlike in the progress window.
  if (!PuzzleCollectionHandler::RewardWaits()) return Close();
  puzzleImage->SetSprite(
      PuzzleCollectionHandler::PictureOf(PuzzleCollectionHandler::LastPuzzleName()));
  reward->Show(PuzzleCollectionHandler::Prize());
  PlaySound("GoalReached");
}

void WGPuzzleCompletePopup::OnClicked_Collect() {
  // Disabled before anything else, so a second tap cannot start a second collection.
  collectButton->SetInteractable(false);
  // Tested again, because the window may have stood open for a while since OnEnabled.
  if (!PuzzleCollectionHandler::Instance || !PuzzleCollectionHandler::RewardWaits()) return Close();
  // The window stays until the collector calls back; closing is left to OnCoinsAnimFinished.
  window().collector->Collect(*PuzzleCollectionHandler::Instance,
                              {this, &WGPuzzleCompletePopup::OnCoinsAnimFinished});
}

// Behind the bonus game, if that is the prize.
void WGPuzzleCompletePopup::OnCoinsAnimFinished() {
  // The progress window needs the handler for its texts, so without one this window just closes.
  if (PuzzleCollectionHandler::Instance) MetaGame().ShowPanelryMonolith<WGPuzzleProgressPopup>();
  Close();
}

void WGPuzzleCompletePopup::Close() {
  window().StepAside();
}

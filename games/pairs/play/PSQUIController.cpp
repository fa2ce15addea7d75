/*
 * Shows the level's time, title, collection and reminders, and leads the player through the
 * tutorials. Init fills the display from PlayedLevel, and the gameplay controller's clock then
 * calls UpdateTimer. SetupFTUX picks at most one introduction for a level. In the new player's
 * tutorial each valid match moves it a step on, and inFTUX marks it as running until EndFTUX gives
 * the buttons back.
 */
#include "games/pairs/play/PSQUIController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/collections/PSQCollectionUI.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "ui/menus/WGHowToPlayPopup.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>
#include <optional>

namespace KVQ::Pairsnap {

DESCRIBE(PSQUIController, Component) {
  REQUIRED(uiParent, ftuxGroup, powerUpsGroup, powerupsTooltip, pauseButton, coinStatView,
           levelText, timer, powerupsTooltipText, extraTimeText, collectionUI, ruleText);
}

void PSQUIController::OnStart() {
  pauseButton->clicked.Add(PSQGameplayController::Instance(), &PSQGameplayController::PauseGame);
}

void PSQUIController::Init() {
  pUpReminderTime = PairsEcon().pUpReminderTime;
  powerupsTooltipText->SetText(Format(
      Localization::Localize("powerup_reminder_time", "+{0} SECONDS WHEN YOU USE ANY POWERUP"),
      PairsEcon().pUpBonusTime));
  const int level = MetaGame().PlayerLevel();
  levelText->SetText(Format(MetaGame().GetTitleFormat(),
                            Format(Localization::Localize("level_#_upper", "LEVEL {0}"), level)));
  ShowTime(PlayedLevel().timeRemaining);
  ftuxGroup->SetActive(level >= 2 && level <= 7);
  SetupCollections();
}

void PSQUIController::SetupCollections() {
  auto* const manager = PSQCollectionsManager::Instance();
  // Shown only if collections are unlocked, the level holds items and the collection of its image
  // set is not complete. It is worked out again after the images are changed, as the set decides
  // the collection.
  collectionUI->object()->SetActive(
      manager->Unlocked() && PlayedLevel().collectionItems > 0 &&
      !manager->GetCollection(PlayedLevel().imageSetIndex)->IsCompleted());
  collectionUI->UpdateCurrentCollection();
  collectionUI->ShowPopupOnClick = true;
}

// It fades, so that the board does not vanish under the last match.
void PSQUIController::SetActiveUI(bool value) {
  // An inactive parent has to be switched on before it can fade in; when fading out it is switched
  // off only at the end. Input blocking changes at once in both cases.
  if (value) uiParent->SetActive(true);
  uiParent->GetOrAdd<FadeGroup>()->SetBlocksInput(value);
  Tween::Alpha(uiParent, value ? 1 : 0, 0.25f).OnComplete(this, [this, value] {
    uiParent->SetActive(value);
  });
}

void PSQUIController::SetInteractableButtons(bool active) {
  pauseButton->SetInteractable(active);
  coinStatView->storeButton->SetInteractable(active);
  powerUpsGroup->SetActive(active);
}

// ---- the clock ----

std::string PSQUIController::TimeFormat(int seconds) {
  // Minutes and seconds with two digits each: 125 gives 02:05, and a negative time gives 00:00.
  seconds = std::max(seconds, 0);
  return Concat(TwoDigits(seconds / 60), ":", TwoDigits(seconds % 60));
}

void PSQUIController::ShowTime(int seconds) {
  timer->SetText(TimeFormat(seconds));
  timer->SetColor(Color::Hex(seconds <= 10 ? 0xffb3a6 : 0xffffff));
}

void PSQUIController::UpdateTimer(int remainingTime) {
  // While added seconds are being counted up, the label belongs to that animation, and writing the
  // real time would make it jump.
  if (!animExtraTime) ShowTime(remainingTime);
  // A hint that is still lit has brought its seconds, and would bring none again.
  TooltipReminder(remainingTime < pUpReminderTime && !inFTUX && !PlayedLevel().hintShown);
}

void PSQUIController::TooltipReminder(bool active) {
  // This is called again with each clock update, so the fade starts only when the tooltip was
  // hidden.
  if (active && !powerupsTooltip->active()) Tween::Alpha(powerupsTooltip, 1, 0.8f).From(0.f);
  powerupsTooltip->SetActive(active);
}

void PSQUIController::AddExtraTime(int remainingTime, int extraTime) {
  Tween::KillAll(this);
  animExtraTime = true;
  // remainingTime already includes the bonus, so 45 with 15 extra counts from 30 up to 45 within
  // one second.
  Tween::Number(this, float(remainingTime - extraTime), float(remainingTime), 1,
                [this](float seconds) { ShowTime(int(seconds)); })
      .OnComplete(this, [this] { animExtraTime = false; });

  SceneObject* const bonus = extraTimeText->object();
  extraTimeText->SetText(Concat("+", extraTime));
  extraTimeText->SetColor(Color::Hex(0xffffff));
  bonus->SetActive(true);
  Sequence(this).Wait(0.5f).Append(Tween::Alpha(bonus, 0, 1)).Call([bonus] {
    bonus->SetActive(false);
  });
}

// ---- what is told in passing ----

void PSQUIController::TellWhyRefused() {
  Tell(Localization::Localize("psq_no_line",
                              "3 lines can't join these two: pictures are in the way"));
}

// No window: under one the clock would stand.
void PSQUIController::Tell(const std::string& sentence) {
  SceneObject* const bar = ruleText->object()->parent();
  ruleText->SetText(sentence);
  // A sentence that follows while the bar is still up replaces the text without a new fade.
  if (!bar->active()) Tween::Alpha(bar, 1, 0.2f).From(0.f);
  bar->SetActive(true);
  After(4, "rule", {this, [bar] { bar->SetActive(false); }});
}

// ---- tutorials ----

static bool GiveFreeHint() {
  auto* const board = PSQBoardController::Instance();
  // Returning false tells the caller that no hint was lit, so level 2 doesn't mark one as shown. A
  // free hint adds no time and is counted apart from bought ones.
  if (!board->IsReady()) return false;  // the next match was quicker
  board->ShowHint(true);
  ++PlayedLevel().freeHintsUsed;
  return true;
}

void PSQUIController::OpenFTUX(PSQFTUXWindow::Type type) {
  ftuxWindow = MetaGame().ShowPanelryMonolith<PSQFTUXWindow>();
  ftuxWindow->type = type;
}

// Of the help, for the first level with a bomb, the first whose tiles slide, and the first where
// the side to which they slide changes.
static std::optional<int> PageOfNewRule(const PSQLevel& level) {
  constexpr int kMarks = 2, kSlides = 3, kTurns = 4;
  const auto& levels = PairsEcon().DefinedLevels;
  const auto isFirst = [&](auto has) {
    // The time must be untouched, so a resumed level doesn't explain its rule again. If the
    // defined levels at 0 and 1 have no bomb and those at 2 and 3 do, only index 2 is the first.
    return level.timeRemaining == level.totalTime && level.LevelIndex < std::ssize(levels) &&
           std::ranges::find_if(levels, has) == levels.begin() + level.LevelIndex;
  };
  if (isFirst([](auto& one) { return one.BombMechanic != PSQBombMechanic::NO_BOMB; }))
    return kMarks;
  if (isFirst([](auto& one) { return one.MovementMechanic != PSQMovementMechanic::NO_MOVEMENT; }))
    return kSlides;
  if (isFirst(
          [](auto& one) { return one.MovementMechanic == PSQMovementMechanic::FOUR_DIRECTIONS; }))
    return kTurns;
  return {};
}

Routine PSQUIController::SetupFTUX() {
  using enum PSQFTUXWindow::Type;
  co_await While(&StartPopups::IsPlayerBusy);
  const int level = MetaGame().PlayerLevel();
  if (level == 1 && PlayedLevel().Points == 0) {
    OpenFTUX(NEW_PLAYER);
    inFTUX = true;
    // Called by hand to show the first sentence and hint before there is a match. The window and
    // inFTUX must be set by then: without inFTUX the call does nothing, and without a window it
    // ends the tutorial.
    OnValidMatchSubmited();
    PSQBoardController::Instance()->addOnValidMatchSubmittedAction(
        {this, &PSQUIController::OnValidMatchSubmited});
    SetInteractableButtons(false);
    ftuxGroup->SetActive(false);
  } else if (level == 1) {
    Tell(PSQFTUXWindow::Rule());  // he may have left before it
  } else if (level == 2) {
    // With hintShown set, a press on the hint button only reminds of the free hint and takes no
    // coins.
    if (GiveFreeHint()) PlayedLevel().hintShown = true;  // the button doesn't sell what is lit
    Prices::changed();
    if (PSQBoardController::Instance()->FirstTileFor(CHEST_OBJECT))
      Tell(Localization::Localize("psq_chest_mark",
                                  "Match the chest before its ring runs out to win a reward!"));
  } else if (const auto page = PageOfNewRule(PlayedLevel())) {
    if (auto* const rules = MetaGame().ShowPanelryMonolith<WGHowToPlayPopup>())
      rules->OpenToPageIndex(*page);
  } else if (PSQTreasureChestController::ShowFtux()) {
    OpenFTUX(CHEST_OBJECT);
  } else if (PSQCollectionsManager::Instance()->ShowFtux()) {
    OpenFTUX(COLLECTION_OBJECT);
  }
}

void PSQUIController::OnValidMatchSubmited() {
  if (!inFTUX) return;
  // If the window is gone, the tutorial ends here, or the buttons would stay disabled.
  if (!ftuxWindow) return EndFTUX();
  // SetupStep gets no number above 3. The match after that leaves the last sentence up for the
  // time still needed to read it, then ends the tutorial.
  if (currentStep >= 4)
    return After(ftuxWindow->SecondsToRead(), "read", {this, &PSQUIController::EndFTUX});
  ftuxWindow->SetupStep(currentStep++);
  GiveFreeHint();
}

void PSQUIController::EndFTUX() {
  // May be called repeatedly, by the last step and again when the level is won; only the first
  // call acts. Chest and collection windows don't set inFTUX, so they are not closed here.
  if (!std::exchange(inFTUX, false)) return;
  SetInteractableButtons(true);
  ftuxGroup->SetActive(true);
  if (ftuxWindow) ftuxWindow->CloseWindow();
  ftuxWindow = nullptr;
}

}  // namespace KVQ::Pairsnap

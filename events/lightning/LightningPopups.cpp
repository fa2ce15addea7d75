/*
 * Fills the event windows from the handler of the event they belong to. On opening, a window that
 * has no handler, or whose prize was already taken, closes at once; otherwise it shows the
 * progress bar and then either the collect view or a description of the prize. The shared base
 * makes these choices and puts the numbers into the texts, while the two subclasses supply the
 * wording and the progress count. Collecting takes a different path with and without a connection.
 */
#include "events/lightning/LightningPopups.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "events/frame/kit/BonusGameEcon.h"
#include "events/frame/kit/EventWindow.h"
#include "events/lightning/LightningLevelsEventHandler.h"
#include "events/lightning/LightningLevelsUIController.h"
#include "events/lightning/LightningWordsHandler.h"
#include "ui/windows/WGWindowManager.h"
#include "words/completion/WGLevelClearPopup.h"

DESCRIBE(LightningPopupBase, GoalPopup) {}
DESCRIBE(WGLightningLevelsPopup, LightningPopupBase) {}
DESCRIBE(WGLightningWordsPopup, LightningPopupBase) {}

LightningHandlerBase* LightningPopupBase::handler() const {
  return window().handler<LightningHandlerBase>();
}

void LightningPopupBase::OnEnabled() {
  // It may have waited behind the bonus game that paid the prize.
  if (!handler() || handler()->EventCompleted()) return Close();
  ShowBar({handler()->GetProgressBar()->value, GetEventProgressText()});
  // The view is chosen anew at each opening, so a window opened again after the goal was reached
  // offers the prize instead of describing it.
  handler()->IsRewardReadyToCollect() ? ShowEventCompletedUI() : ShowEventIncompleteUI();
}

void LightningPopupBase::ShowEventIncompleteUI() {
  const EventReward prize = handler()->GetRewardInfo();
  const BonusGameEcon& econ = BonusGameEcon::Get();
  // The coin text is the default: a prize that is neither Bonus Slots nor Bonus Wheel keeps it.
  std::string description = GetCoinRewardDescription();
  if (prize.type == GameEventRewardType::BonusSlots) description = GetBonusSlotsRewardDescription();
  // The wheel text alone is formatted. Its {0} takes the highest coin award and {1} the highest
  // golden currency award, so these arguments must keep their order to match the localized texts.
  if (prize.type == GameEventRewardType::BonusWheel)
    description = Format(GetBonusWheelRewardDescription(), econ.maxBonusGameWheelAwardCoins(),
                         econ.maxBonusGameWheelAwardGoldenCurrency());
  ShowInfoView(description, prize);
}

void LightningPopupBase::ShowEventCompletedUI() {
  // The number shown is the goal and not the count collected: with a goal of 25, {0} becomes 25.
  ShowCollectView(Format(GetCongratsDescription(), handler()->PointsRequired()),
                  handler()->GetRewardInfo());
}

void LightningPopupBase::OnClick_CollectButton(bool connected) {
  // Only a connected click reaches the ordinary collecting of GoalPopup. Without a connection
  // Collect is given a callback that shows the popup asking for internet.
  if (connected) return GoalPopup::OnClick_CollectButton(true);
  Collect([] { LightningHandlerBase::ShowInternetRequiredPopup(); });
}

// ---- levels ----

void WGLightningLevelsPopup::OnClick_PlayButton() {
  // When the window lies over a level clear card, playing on means pressing that card's own
  // continue button. Without a current window, or without such a card in it, the click does
  // nothing.
  const SceneObject* const below = WGWindowManager::Instance()->CurrentWindow();
  if (auto* const card = below ? below->GetBelow<WGLevelClearPopup>() : nullptr)
    card->OnClick_TapToContinue();
}

std::string WGLightningLevelsPopup::GetEventProgressText() {
  return LightningLevelsEventHandler::Instance->GetLightningEventProgress(true);
}

std::string WGLightningLevelsPopup::GetEventEndsText() {
  // The revised design uses the general wording of GoalPopup; the older one names the event.
  if (LightningLevelsUIController::useRevisedUX()) return GoalPopup::GetEventEndsText();
  return Localization::Localize("lightning_levels_ends_upper", "LIGHTNING LEVELS ENDS");
}

std::string WGLightningLevelsPopup::GetCoinRewardDescription() {
  return Localization::Localize("lightning_levels_coin_description",
                                "Lightning Levels appear randomly during gameplay. Complete the "
                                "levels before time expires to earn a reward!");
}

// The 900 coins are written into the text, whereas the wheel's limits are passed in from
// BonusGameEcon. Another limit for the spinner therefore has to be changed in the wording itself.
std::string WGLightningLevelsPopup::GetBonusSlotsRewardDescription() {
  return Localization::Localize(
      "lightning_levels_bonus_slots_description",
      "Lightning Levels appear randomly during gameplay. Complete the levels before time expires "
      "for a chance to earn up to 900 Coins and #currency on the Bonus Spinner!");
}

std::string WGLightningLevelsPopup::GetBonusWheelRewardDescription() {
  return Localization::Localize(
      "lightning_levels_bonus_wheel_description",
      "Lightning Levels appear randomly during gameplay. Complete the levels before time expires "
      "for a chance to earn up to {0} Coins or {1} #currency on the Bonus Wheel!");
}

std::string WGLightningLevelsPopup::GetCongratsDescription() {
  return Localization::Localize("lightning_levels_congrats",
                                "Congratulations! You identified {0} Lightning Levels!");
}

// ---- words ----

std::string WGLightningWordsPopup::GetEventProgressText() {
  return LightningWordsHandler::Instance->GetEventProgressText(true);
}

std::string WGLightningWordsPopup::GetEventEndsText() {
  return Localization::Localize("lightning_words_ends_upper", "LIGHTNING WORDS ENDS");
}

std::string WGLightningWordsPopup::GetCoinRewardDescription() {
  return Localization::Localize("lightning_words_appear_randomly",
                                "Lightning Words appear randomly during gameplay. Identify them "
                                "before time expires to earn a reward!");
}

std::string WGLightningWordsPopup::GetBonusSlotsRewardDescription() {
  return Localization::Localize(
      "lightning_words_event_bonus_slots",
      "Lightning Words appear randomly during gameplay. Identify them before time expires for a "
      "chance to earn up to 900 Coins and #currency on the Bonus Spinner!");
}

std::string WGLightningWordsPopup::GetBonusWheelRewardDescription() {
  return Localization::Localize(
      "lightning_words_event_bonus_wheel",
      "Lightning Words appear randomly during gameplay. Identify them before time expires for a "
      "chance to earn up to {0} Coins or {1} #currency on the Bonus Wheel!");
}

std::string WGLightningWordsPopup::GetCongratsDescription() {
  return Localization::Localize("congrats_identified_lightning",
                                "Congratulations! You identified {0} Lightning Words!");
}

/*
 * Runs the two helps of a phrase, from showing their cost to charging for them. The base class has
 * the shared course: Initialize lights the button and may start the tip of the first use, and a
 * click checks the price, carries out the help and then charges. The subclasses supply cost,
 * unlock level, tip and the help itself, which the gameplay controller performs. ExecutePowerup
 * must return true only if something was done, because the charge hangs on it.
 */
#include "games/phrases/screen/SWQPowerupButton.h"

#include "app/App.h"
#include "app/due/Price.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "common/effects/ParticlePositionToPoint.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/phrases/daily/SWQPhraseOfTheDayController.h"
#include "games/phrases/level/SWQDataParser.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "games/phrases/screen/SWQAnswerDisplay.h"
#include "games/phrases/screen/SWQAnswerTile.h"
#include "games/phrases/screen/SWQGameplayUIController.h"
#include "ui/audio/Play.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/popups/PanelryDynamicPlacementManager.h"

DESCRIBE(SWQPowerupButton, Component) {
  REQUIRED(labelCost, currencyIcon);
}
DESCRIBE(SWQPowerupHintButton, SWQPowerupButton) {
  REQUIRED(moldkitEfxHint);
}
DESCRIBE(SWQPowerupRemoveButton, SWQPowerupButton) {}
DESCRIBE(SWQHintButton, Component) {}
DESCRIBE(SWQRemoveButton, Component) {}
DESCRIBE(SWQSolveButton, Component) {}

static int Level() {
  return App::Player()->level();
}

void SWQPowerupButton::OnCreated() {
  Get<Button>()->clicked.Add(this, &SWQPowerupButton::OnButtonClick);
  Prices::changed.Add(this, &SWQPowerupButton::ShowCost);
  ShowCost();
}

void SWQPowerupButton::ShowCost() {
  // A cost of 0 puts the word for free in place of the number and hides the gem icon.
  const bool free = Cost() == 0;
  labelCost->SetText(free ? Localization::Localize("free_upper", "FREE") : ToText(Cost()));
  currencyIcon->SetActive(!free);
}

bool SWQPowerupButton::Unlocked() const {
  return GameEcon::IsEnabledAndLevelMet(Level(), unlockLevel());
}

void SWQPowerupButton::Allow() {
  // The hint keeps the default CanHelp, so it is lit whenever it is unlocked; the removal also
  // needs at least one useless key left on the keyboard.
  Get<Button>()->SetInteractable(Unlocked() && CanHelp());
}

void SWQPowerupButton::Initialize() {
  Allow();
  // The level must equal the tip's level, not merely reach it, so a player who is already past it
  // does not see the tip.
  if (const FirstUse tip = firstUse(); Unlocked() && Level() == tip.level)
    StartRoutine(Explain(tip));
}

Routine SWQPowerupButton::Explain(FirstUse tip) {
  co_await EndOfFrame();
  co_await Seconds(tip.delay);
  auto* const placement = PanelryDynamicPlacementManager::Instance();
  const auto* const level = SWQGameplayController::Instance();
  // The routine has waited at least a frame, and up to five seconds, so the level may be over or
  // solve mode on by now; in either case the tip is dropped.
  if (!placement || !level->IsOpen() || level->IsSolveModeOn()) co_return;
  auto* const bubble = placement->PlacePropnode<DynamicToolTip>(DynamicPlacementLocation::none);
  if (!bubble) co_return;
  // Between board and tokens, both of which are being read. Its tail reaches down to the button.
  constexpr float kOverTokens = 112;
  bubble->object()->SetParent(object());
  bubble->object()->SetScale(1);
  bubble->ShowToolTip(object(), {.text = tip.text,
                                 .displayDuration = kTipSeconds,
                                 .width = 800,
                                 .height = 230,
                                 .offset = {0, kOverTokens}});
  SceneObject& tail = *bubble->top->pick;
  tail.SetSize({tail.width(), tail.height() + kOverTokens});
  tip_ = bubble;
}

void SWQPowerupButton::DismissTip() {
  if (tip_) tip_->Dismiss();
  tip_ = nullptr;
}

// The order matters: afford, help, charge. Checking first keeps a help from being given that
// cannot be paid, and charging last lets one that found nothing end without a fee.
void SWQPowerupButton::OnButtonClick() {
  const bool daily = SWQPhraseOfTheDayController::IsPlaying();
  // Its cost now: a hint may solve the phrase, and so end the free levels.
  const Price price{Cost(), CurrencyType::gems,
                    std::string(daily ? "Daily Phrases" : TrackingSource())};
  if (!WGStoreProxy::Affords(price, daily ? TrackerPurchasePoints::Daily_Phrase_Hint_OOG
                                          : TrackerPurchasePoints::Gameplay_Hint_OOG))
    return;
  DismissTip();
  if (!ExecutePowerup()) return;
  price.Charge();
  // Where another device's save counts, it comes back with the fee, until the phrase is solved.
  if (!SWQGameplayController::Instance()->IsOpen()) return;
  if (daily)
    SWQPhraseOfTheDayController::Instance()->HelpHasCost(price);
  else
    SWQDataParser::Instance()->Entry().HasCost(price);
}

// ---- hint ----

int SWQPowerupHintButton::Cost() const {
  const SWQEcon& econ = SWQEcon::Get();
  // The limit itself is still free: with a limit of 3, level 3 costs 0 and level 4 costs the full
  // price.
  return Level() <= econ.PowerupHintFreeUsageLevelLimit() ? 0 : econ.PowerupHintCost();
}

int SWQPowerupHintButton::unlockLevel() const {
  return SWQEcon::Get().PowerupHintUnlockLevel();
}

SWQPowerupButton::FirstUse SWQPowerupHintButton::firstUse() const {
  return {SWQEcon::Get().PowerupHintFtuxLevel(),
          Localization::Localize("swq_hint_tip",
                                 "Use a Hint to reveal a letter.\n\nTry it now for free!")};
}

bool SWQPowerupHintButton::ExecutePowerup() {
  // The slots returned are used as indexes into spawnedTiles, so the answer display must have one
  // tile for each, in the same order.
  const std::vector<int> slots = SWQGameplayController::Instance()->DoPowerupHint();
  for (const int slot : slots) {
    // Each revealed slot gets its own copy of the effect, which starts at this button, is drawn to
    // the tile and is destroyed after two seconds.
    SceneObject* const sparks = SceneObject::Copy(moldkitEfxHint, object());
    sparks->Get<ParticlePositionToPoint>()->SetAttractionPoint(
        SWQGameplayUIController::Instance()->answerDisplay->spawnedTiles[slot]->object());
    sparks->DestroyAfter(2);
  }
  if (!slots.empty()) PlaySound("PhraseHint");
  // An empty list means that no letter was revealed, and tells the caller not to charge.
  return !slots.empty();
}

// ---- remove ----

int SWQPowerupRemoveButton::Cost() const {
  const SWQEcon& econ = SWQEcon::Get();
  return Level() <= econ.PowerupRemoveFreeUsageLevelLimit() ? 0 : econ.PowerupRemoveCost();
}

int SWQPowerupRemoveButton::unlockLevel() const {
  return SWQEcon::Get().PowerupRemoveUnlockLevel();
}

// There is room for one tip, and the hint's comes first.
SWQPowerupButton::FirstUse SWQPowerupRemoveButton::firstUse() const {
  const SWQEcon& econ = SWQEcon::Get();
  // If both tips fall on the same level, this one waits 4 + 1 = 5 seconds, by which time the
  // hint's four-second tip has had its turn; otherwise it does not wait.
  return {econ.PowerupRemoveFtuxLevel(),
          Localization::Localize("swq_remove_tip",
                                 "Use Remove to remove some letters from the keyboard that are not "
                                 "in the answer!\n\nTry it now for free!"),
          econ.PowerupRemoveFtuxLevel() == econ.PowerupHintFtuxLevel() ? kTipSeconds + 1 : 0};
}

bool SWQPowerupRemoveButton::CanHelp() const {
  // Allow asks this, so it has to run again after the keys change for the button to go dark in
  // time.
  return !SWQGameplayController::Instance()->UselessKeys().empty();
}

bool SWQPowerupRemoveButton::ExecutePowerup() {
  const bool removed = SWQGameplayController::Instance()->DoPowerupRemove();
  if (removed) PlaySound("PhraseRemove");
  return removed;
}

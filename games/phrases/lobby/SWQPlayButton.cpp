/*
 * Shows what the next level costs, or that a saved one can go on, and takes the fee on a click. A
 * timer keeps the offer current until the fee is paid. A free start goes straight to the base
 * class, while a paid one first lets the coins fly.
 */
#include "games/phrases/lobby/SWQPlayButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "economy/counters/CoinCounter.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/touch/Input.h"
#include "features/quizmeta/FreeWay.h"
#include "games/phrases/level/ChapterGift.h"
#include "games/phrases/level/SWQDataParser.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/play/EntryFee.h"
#include "ui/stage/StagePart.h"

DESCRIBE(SWQPlayButton, ButtonPlayGame) {
  REQUIRED(playText, levelText, entryCostText, giftText, coinAnim, coinFlyTo);
  FIELDS(showInterstitialAd);
}
static const StagePart motto(kPhrases, StagePart::Motto, 0, "games/phrases/lobby/Motto");

// Each language has its own saved level, and the fee follows the knobs.
void SWQPlayButton::OnStart() {
  useCustomSound = true;
  ButtonPlayGame::OnStart();
  ShowOffer();
  // Both can change while the lobby is open, so the offer is worked out anew four times a second.
  Every(0.25f, "offer", {this, &SWQPlayButton::ShowOffer});
}

void SWQPlayButton::ShowOffer() {
  const bool saved = SWQDataParser::Instance()->CanResumeGame();
  const int level = MetaGame().PlayerLevel();
  levelText->object()->SetActive(level > 1);
  levelText->SetText(Concat(Localization::Localize("level_upper", "LEVEL"), " ", level));
  giftText->object()->parent()->SetActive(level > 1);
  giftText->SetText(ChapterGift::ProgressText());
  coinFlyTo->SetActive(!saved);
  entryCostText->SetText(ToText(SWQEcon::Get().LevelEntryFee()));
  playText->SetText(saved ? Localization::Localize("continue_upper", "CONTINUE")
                          : Localization::Localize("play_upper", "PLAY"));
}

void SWQPlayButton::OnButtonClick() {
  // Read before paying: once Pay has saved the level, Due returns 0 and the coins below would be
  // skipped.
  const int fee = EntryFee::Due();
  if (!FreeWay::Affords({fee}, TrackerPurchasePoints::Lobby_OOC, this) ||
      !EntryFee::Pay("Level Start"))
    return;
  // Otherwise ShowOffer would find the level just saved, turn the text to CONTINUE and hide
  // coinFlyTo while the coins are under way.
  CancelTimer("offer");
  button->SetInteractable(false);
  if (fee == 0) return ButtonPlayGame::OnButtonClick();

  if (showInterstitialAd) AdsUIController::ShowBetweenLevels();
  coinAnim->GetParticles()->PlayParticles(coinFlyTo->worldPosition(), fee / 10, false);
  if (auto* const sparkles = object()->GetBelow<Particles>()) sparkles->object()->SetActive(false);
  StartRoutine(WaitForCoinAnimation());
}

Routine SWQPlayButton::WaitForCoinAnimation() {
  // No second tap can come in while the coins fly. Input must be back on before the base class
  // takes over.
  Input::SwitchOff(this);
  co_await Seconds(1.25f);
  Input::SwitchOn(this);
  ButtonPlayGame::OnButtonClick();
}

/*
 * Shows the stars earned and the fee for another phrase, then leaves the scene by one of two
 * buttons. Show fills in the labels before the panel becomes active, and fades it in with input
 * off until the fade is done. The fee is asked for afresh at each use, and its label is also
 * rewritten when prices change.
 */
#include "games/phrases/screen/SWQLevelFailDisplay.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Prices.h"
#include "economy/ads/AdsUIController.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/quizmeta/FreeWay.h"
#include "games/phrases/play/EntryFee.h"
#include "games/phrases/play/SWQGameplayController.h"

DESCRIBE(SWQLevelFailDisplay, Component) {
  REQUIRED(canvasGroup, starsEarnedLabel, entryCostText, buttonQuit, buttonPlayAgain);
}

void SWQLevelFailDisplay::OnCreated() {
  buttonQuit->clicked.Add(this, &SWQLevelFailDisplay::Quit);
  buttonPlayAgain->clicked.Add(this, &SWQLevelFailDisplay::PlayAgain);
  Prices::changed.Add(this, &SWQLevelFailDisplay::ShowEntryCost);
}

void SWQLevelFailDisplay::Show() {
  starsEarnedLabel->SetText(
      Format("+ {0}", SWQGameplayController::Instance()->currentGame.starsEarned));
  ShowEntryCost();
  object()->SetActive(true);
  canvasGroup->SetAlpha(0);
  canvasGroup->SetTakesInput(false);
  Tween::Alpha(object(), 1, 0.2f).OnComplete(this, [this] { canvasGroup->SetTakesInput(true); });
}

void SWQLevelFailDisplay::ShowEntryCost() {
  const int fee = EntryFee::Due();
  entryCostText->SetText(ToText(fee));
  // It is the label's parent that is hidden, so whatever sits beside the number goes with it when
  // the fee is 0.
  entryCostText->object()->parent()->SetActive(fee > 0);
}

void SWQLevelFailDisplay::Quit() {
  canvasGroup->SetTakesInput(false);
  AdsUIController::ShowBetweenLevels();
  MetaGame().LoadScene(SceneType::Lobby, false);
}

void SWQLevelFailDisplay::PlayAgain() {
  // Input goes off only after this check, so a player who cannot pay may press again; once it is
  // off, a second tap cannot pay twice.
  if (!FreeWay::Affords({EntryFee::Due()}, TrackerPurchasePoints::level_complete_ooc, this)) return;
  canvasGroup->SetTakesInput(false);
  if (EntryFee::Pay("Level Start")) MetaGame().LoadScene(SceneType::Game, false);
}

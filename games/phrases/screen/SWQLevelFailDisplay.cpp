#include "games/phrases/screen/SWQLevelFailDisplay.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/ads/AdsUIController.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/phrases/daily/SWQPhraseOfTheDayController.h"
#include "games/phrases/play/EntryFee.h"
#include "games/phrases/play/SWQGameplayController.h"

using This = SWQLevelFailDisplay;
using Daily = SWQPhraseOfTheDayController;

static const auto described = Describe<This, Component>("SWQLevelFailDisplay")
                                  .Required("canvasGroup", &This::canvasGroup)
                                  .Required("starsEarnedLabel", &This::starsEarnedLabel)
                                  .Required("entryCostText", &This::entryCostText)
                                  .Required("buttonQuit", &This::buttonQuit)
                                  .Required("buttonPlayAgain", &This::buttonPlayAgain);

int This::entryCost() {
  return Daily::IsPlaying() ? 0 : EntryFee::Due();
}

void This::OnCreated() {
  buttonQuit->clicked.Add(this, &This::Quit);
  buttonPlayAgain->clicked.Add(this, &This::PlayAgain);
}

void This::Show() {
  starsEarnedLabel->SetText(
      Format("+ {0}", SWQGameplayController::Instance()->currentGame.starsEarned));
  entryCostText->SetText(ToText(entryCost()));
  entryCostText->object()->parent()->SetActive(entryCost() > 0);
  object()->SetActive(true);
  canvasGroup->SetAlpha(0);
  canvasGroup->SetTakesInput(false);
  Tween::Alpha(object(), 1, 0.2f).OnComplete(this, [this] { canvasGroup->SetTakesInput(true); });
}

void This::Quit() {
  canvasGroup->SetTakesInput(false);
  if (const auto* const ads = AdsUIController::Instance())
    ads->ShowInterstitial(InterstitialContext::OnLevelComplete);
  MetaGame().LoadScene(SceneType::Lobby, false);
}

void This::PlayAgain() {
  if (!Daily::IsPlaying() && !EntryFee::Affordable())
    return WGStoreProxy::Open(TrackerPurchasePoints::level_complete_ooc,
                              {.outOfCoins = true, .showNext = true});
  canvasGroup->SetTakesInput(false);
  if (Daily::IsPlaying()) return Daily::Instance()->Play();
  if (EntryFee::Pay("Level Start")) MetaGame().LoadScene(SceneType::Game, false);
}

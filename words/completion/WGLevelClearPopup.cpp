/*
 * Runs the panel that follows an ordinary level, from the completion effect to the way out. Setup
 * starts the effect at once or leaves a flag for OnEnabled. OnStart lets UpdateUI settle the offer
 * before it connects the buttons. PlayStartAnims fades the buttons in, a released touch cuts that
 * short, and a tap to continue hands control to levelCompletePopup, which must be set by then.
 */
#include "words/completion/WGLevelClearPopup.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/popups/WGFreeAdsControlPopup.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "words/completion/Fades.h"
#include "words/completion/LevelCompletePopup.h"
#include "words/hints/HintHooks.h"

DESCRIBE(WGLevelClearPopup, Component) {
  REQUIRED(buttonContinue, tapToContinueCanvasGroup);
  FIELDS(postLevelButtonsCanvasGroup, postLevelRewardedButton, postLevelAlphabetButton,
         postLevelAdControlButton, postLevelAdControlButtonText, postLevelAlphabetRewardGroup,
         completeAnimation);
}

// ---- appearing ----

void WGLevelClearPopup::Setup(bool shouldBeShowing) {
  object()->SetActive(shouldBeShowing);
  // While the object is not running, the effect and its sound are put off through the flag.
  // Setup(false) also clears a flag left by an earlier call, so a panel that was called off stays
  // silent.
  if (shouldBeShowing && running())
    Init();
  else
    initWhenEnabled_ = shouldBeShowing;
}

void WGLevelClearPopup::OnEnabled() {
  // Reading the flag clears it, so enabling the panel again does not repeat the effect.
  if (std::exchange(initWhenEnabled_, false)) Init();
}

void WGLevelClearPopup::Init() {
  if (completeAnimation) completeAnimation->SetActive(true);
  PlaySound(GeneralClip::LevelComplete);
}

void WGLevelClearPopup::OnStart() {
  UpdateUI();
  buttonContinue->clicked.Add(this, &WGLevelClearPopup::OnClick_TapToContinue);
  if (postLevelRewardedButton)
    postLevelRewardedButton->OnConnectionClick.Add(
        this, &WGLevelClearPopup::OnClick_PostLevelRewardedButton);
  if (postLevelAlphabetButton)
    postLevelAlphabetButton->OnConnectionClick.Add(
        this, &WGLevelClearPopup::OnClick_PostLevelAlphabetButton);
  if (postLevelAdControlButton)
    postLevelAdControlButton->OnConnectionClick.Add(
        this, &WGLevelClearPopup::OnClick_PostLevelAdControlButton);
}

void WGLevelClearPopup::PlayStartAnims() {
  if (!object()->active()) return;
  FadeIn(tapToContinueCanvasGroup, 0.15f, 2);  // who plays fast taps it as soon as he sees it
  FadeIn(postLevelButtonsCanvasGroup, 0.5f, 2);
}

// Once the finger is lifted, so that it presses nothing which only now comes into sight.
void WGLevelClearPopup::OnUpdate() {
  if (Input::released()) Hurry();
}

void WGLevelClearPopup::Hurry() {
  EndFade(tapToContinueCanvasGroup);
  EndFade(postLevelButtonsCanvasGroup);
}

void WGLevelClearPopup::OnClick_TapToContinue() {
  // A tap while the button is still fading in does nothing. The limit just below 1 allows for
  // rounding in the fade.
  if (tapToContinueCanvasGroup->alpha() < 0.999f) return;
  // Unhooked first, so that a second tap cannot close the window again.
  buttonContinue->clicked.Remove(this, &WGLevelClearPopup::OnClick_TapToContinue);
  levelCompletePopup->HandleWindowClose(false);
}

// ---- which offer ----

void WGLevelClearPopup::UpdateUI() {
  // With all three hidden first, each early return below leaves the panel without an offer.
  for (PanelryNetworkedButton* const button :
       {postLevelRewardedButton.get(), postLevelAlphabetButton.get(),
        postLevelAdControlButton.get()})
    if (button) button->object()->SetActive(false);

  const auto* const ads = AdsUIController::Instance();
  if (!ads || !ads->CanShowPostLevelOffer() || AdsManager::Instance()->rewardVideoCapReached())
    return;
  // A kind set by an earlier run or by ForceShowOfferButton is kept, so calling UpdateUI again
  // does not draw another.
  if (offerButton == OfferButton::None) offerButton = GetOfferButtonToShow();
  PanelryNetworkedButton* const offered = OfferedButton(*ads);
  if (!offered) return;
  offered->object()->SetActive(true);
  // Reached only when a button was switched on: a kind that was drawn but cannot be offered now
  // does not count as seen.
  ads->SawPostLevelOffer();
}

// Meant so: 0 counts for levels without ads, which have one chance more than their weight, and one
// also at 0. To offer none, set `plop.ac.lvl` to -1.
OfferButton WGLevelClearPopup::GetOfferButtonToShow() const {
  const GameEcon& econ = *App::getGameEcon();
  // The weights become whole tenths, so 0.5 counts 5 and 0.05 counts 0. With 0.5 for each kind the
  // draw runs from 0 to 14: 0 to 5 gives AdsControl, 6 to 10 RewardedVideo, and 11 to 14
  // CollectionTile.
  const int adsControl = static_cast<int>(econ.postLevelAdsControl_freq * 10);
  const int video = static_cast<int>(econ.postLevelRewardedVideo_freq * 10);
  const int tile = static_cast<int>(econ.postLevelCollectionTile_freq * 10);
  const int drawn = Random().Below(adsControl + video + tile);
  if (drawn <= adsControl) return OfferButton::AdsControl;
  return drawn <= adsControl + video ? OfferButton::RewardedVideo : OfferButton::CollectionTile;
}

// The button of the kind chosen, or none: no other kind takes its place.
PanelryNetworkedButton* WGLevelClearPopup::OfferedButton(const AdsUIController& ads) const {
  // The player's level has already moved on: at level 12, the level just completed is 11.
  const int completed = MetaGame().PlayerLevel() - 1;
  switch (offerButton) {
    case OfferButton::RewardedVideo:
      return ads.CanShowPostLevelRewardedVideo(completed) ? postLevelRewardedButton.get() : nullptr;
    case OfferButton::CollectionTile: {
      const HintHooks::FreeTile* const tiles = HintHooks::Get().freeTile();
      // The reward group is tested here because the click handler switches it on without a test of
      // its own.
      const bool offered = tiles && postLevelAlphabetRewardGroup &&
                           ads.CanShowPostLevelRewardedVideo(completed) && tiles->offered();
      return offered ? postLevelAlphabetButton.get() : nullptr;
    }
    case OfferButton::AdsControl:
      // The connection may still be lost after this test, so the click handler looks at it again.
      if (!ads.CanShowPostLevelAdsControlOffer(completed) ||
          !NetworkConnectivityPinger::Connected())
        return nullptr;
      if (postLevelAdControlButtonText)
        postLevelAdControlButtonText->SetText(
            Format(Localization::Localize("x_levels_no_ads_upper", "{0} LEVELS NO ADS"),
                   App::getGameEcon()->postLevelAdsControl_duration));
      return postLevelAdControlButton.get();
    case OfferButton::None:
      break;
  }
  return nullptr;
}

// ---- taking it ----

void WGLevelClearPopup::OnClick_PostLevelRewardedButton(bool) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  PurchasePoint::current = TrackerPurchasePoints::Post_Level_Rewarded_Offer;
  AmplitudePluginHelper::lastFeatureAccessPoint = os_levelclear_free_button;
  if (auto* const popup = MetaGame().ShowPanelryFlyOut<WGFreeHintPopup>())
    popup->InitWithTag(HeyZapAdTag::rewarded_level_complete, Events::AD_SEEN_REW_VID_PL,
                       CurrencyRewardType::Coins);
}

void WGLevelClearPopup::OnClick_PostLevelAlphabetButton(bool) {
  PurchasePoint::current = TrackerPurchasePoints::Post_Level_Rewarded_Offer;
  postLevelAlphabetRewardGroup->SetActive(true);
}

void WGLevelClearPopup::OnClick_PostLevelAdControlButton(bool connected) {
  if (!connected) return WGMessagePopup::TellOffline();
  // Hidden before the video starts, so that the offer cannot be taken twice.
  postLevelAdControlButton->object()->SetActive(false);
  // Captures nothing, so the payment itself does not need this panel; the message in `tell` is
  // tied to it.
  const auto startAdFreeLevels = [] {
    AdsManager::SetNoAdsStartLevel(App::Player()->level());
    Rewards::Give("credits", 0, {"Ads Control Level Complete"});
  };
  const auto tell = [](VideoOutcome outcome) {
    if (outcome == VideoOutcome::Watched) MetaGame().ShowPanelryFlyOut<WGFreeAdsControlPopup>();
  };
  // The purchase point changes only when Show returns true, whereas the other two handlers set it
  // at once.
  if (RewardedVideo::Show({.tag = HeyZapAdTag::rewarded_ads_control_level_complete,
                           .pay = startAdFreeLevels,
                           .told = {this, tell}}))
    PurchasePoint::current = TrackerPurchasePoints::Game_Ads_Control_No_Ads;
}

#include "words/completion/WGLevelClearPopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/audio/WGAudioController.h"
#include "ui/popups/WGMessagePopup.h"
#include "words/completion/CompletionHooks.h"
#include "words/completion/Fades.h"
#include "words/completion/LevelCompletePopup.h"

using This = WGLevelClearPopup;
static const auto described =
    Describe<This, Component>("WGLevelClearPopup")
        .Required("buttonContinue", &This::buttonContinue)
        .Required("tapToContinueCanvasGroup", &This::tapToContinueCanvasGroup)
        .Field("postLevelButtonsCanvasGroup", &This::postLevelButtonsCanvasGroup)
        .Field("postLevelRewardedButton", &This::postLevelRewardedButton)
        .Field("postLevelAlphabetButton", &This::postLevelAlphabetButton)
        .Field("postLevelAdControlButton", &This::postLevelAdControlButton)
        .Field("postLevelAdControlButtonText", &This::postLevelAdControlButtonText)
        .Field("postLevelAlphabetRewardGroup", &This::postLevelAlphabetRewardGroup)
        .Field("completeAnimation", &This::completeAnimation)
        .Function("OnVideoResponse", &This::OnVideoResponse);

static constexpr std::string_view kVideoResponse = "OnVideoResponse";

// ---- appearing ----

void WGLevelClearPopup::Setup(bool shouldBeShowing) {
  object()->SetActive(shouldBeShowing);
  if (shouldBeShowing && running())
    Init();
  else
    initWhenEnabled_ = shouldBeShowing;
}

void WGLevelClearPopup::OnEnabled() {
  if (std::exchange(initWhenEnabled_, false)) Init();
}

void WGLevelClearPopup::Init() {
  if (completeAnimation) completeAnimation->SetActive(true);
  if (auto* const audio = WGAudioController::Instance())
    audio->sound->PlayGeneralSound(GeneralClip::LevelComplete);
}

void WGLevelClearPopup::OnStart() {
  UpdateUI();
  buttonContinue->clicked.Add(this, &This::OnClick_TapToContinue);
  if (postLevelRewardedButton)
    postLevelRewardedButton->OnConnectionClick.Add(this, &This::OnClick_PostLevelRewardedButton);
  if (postLevelAlphabetButton)
    postLevelAlphabetButton->OnConnectionClick.Add(this, &This::OnClick_PostLevelAlphabetButton);
  if (postLevelAdControlButton)
    postLevelAdControlButton->OnConnectionClick.Add(this, &This::OnClick_PostLevelAdControlButton);
}

void WGLevelClearPopup::PlayStartAnims() {
  if (!object()->active()) return;
  FadeIn(tapToContinueCanvasGroup, 0.5f, 2);
  FadeIn(postLevelButtonsCanvasGroup, 0.5f, 2);
}

void WGLevelClearPopup::OnClick_TapToContinue() {
  if (tapToContinueCanvasGroup->alpha() < 0.999f) return;
  buttonContinue->clicked.Remove(this, &This::OnClick_TapToContinue);
  levelCompletePopup->HandleWindowClose(false);
}

// ---- which offer ----

void WGLevelClearPopup::UpdateUI() {
  for (PanelryNetworkedButton* const button :
       {postLevelRewardedButton.get(), postLevelAlphabetButton.get(),
        postLevelAdControlButton.get()})
    if (button) button->object()->SetActive(false);

  const auto* const videos = CompletionHooks::Get().videos();
  if (!videos || !videos->offerDue()) return;
  if (offerButton == OfferButton::None) offerButton = GetOfferButtonToShow();
  PanelryNetworkedButton* const offered = OfferedButton();
  if (!offered) return;
  offered->object()->SetActive(true);
  videos->offerSeen();
}

OfferButton WGLevelClearPopup::GetOfferButtonToShow() const {
  const GameEcon& econ = *App::getGameEcon();
  const int adsControl = static_cast<int>(econ.postLevelAdsControl_freq * 10);
  const int video = static_cast<int>(econ.postLevelRewardedVideo_freq * 10);
  const int tile = static_cast<int>(econ.postLevelCollectionTile_freq * 10);
  const int drawn = Random().Below(adsControl + video + tile);
  if (drawn <= adsControl) return OfferButton::AdsControl;
  return drawn <= adsControl + video ? OfferButton::RewardedVideo : OfferButton::CollectionTile;
}

// The button of the kind chosen, or none: no other kind takes its place.
PanelryNetworkedButton* WGLevelClearPopup::OfferedButton() const {
  const CompletionHooks& hooks = CompletionHooks::Get();
  const int completed = MetaGame().PlayerLevel() - 1;
  switch (offerButton) {
    case OfferButton::RewardedVideo:
      return hooks.videos()->coinsOffered(completed) ? postLevelRewardedButton.get() : nullptr;
    case OfferButton::CollectionTile: {
      const bool offered = hooks.letters() && postLevelAlphabetRewardGroup &&
                           hooks.videos()->coinsOffered(completed) && hooks.letters()->offered();
      return offered ? postLevelAlphabetButton.get() : nullptr;
    }
    case OfferButton::AdsControl:
      if (!hooks.videos()->adFreeLevelsOffered(completed) ||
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
  CompletionHooks::Get().videos()->openCoins();
}

void WGLevelClearPopup::OnClick_PostLevelAlphabetButton(bool) {
  PurchasePoint::current = TrackerPurchasePoints::Post_Level_Rewarded_Offer;
  postLevelAlphabetRewardGroup->SetActive(true);
  CompletionHooks::Get().letters()->show(*postLevelAlphabetRewardGroup);
}

static WGMessagePopup* Message() {
  return MetaGame().ShowPanelryFlyOut<WGMessagePopup>();
}

void WGLevelClearPopup::OnClick_PostLevelAdControlButton(bool connected) {
  if (!connected) {
    if (WGMessagePopup* const message = Message()) message->SetupInternetRequired();
    return;
  }
  postLevelAdControlButton->object()->SetActive(false);
  NotificationCenter::DefaultCenter()->AddObserver(this, kVideoResponse);
  if (CompletionHooks::Get().videos()->playForAdFreeLevels()) {
    PurchasePoint::current = TrackerPurchasePoints::Game_Ads_Control_No_Ads;
    return;
  }
  NotificationCenter::DefaultCenter()->RemoveObserver(this, kVideoResponse);
  if (WGMessagePopup* const message = Message())
    message->SetupMessage(
        Localization::Localize("unavailable_upper", "UNAVAILABLE"),
        Localization::Localize("no_videos_explanation", "Sorry, no videos available at this time."),
        {true, false}, {Localization::Localize("try_again_later_upper", "TRY AGAIN LATER"), ""});
}

// Only the answer to the video that this panel has started: it listens no longer than that.
void WGLevelClearPopup::OnVideoResponse(Notification& notification) {
  NotificationCenter::DefaultCenter()->RemoveObserver(this, kVideoResponse);
  if (!notification.data["success"].Bool()) return;
  CompletionHooks::Get().videos()->startAdFreeLevels();
  CurrencyController::CreditBalance(0, "Ads Control Level Complete");
}

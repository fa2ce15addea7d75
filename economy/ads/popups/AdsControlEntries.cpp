// The ways to the popup of ad control: menus and settings, the button beside the banner, and once
// by itself.

#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/popups/WGAdsControlPopup.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/windows/Doors.h"
#include "ui/windows/StartPopups.h"

using enum HeyZapAdTag;

static HeyZapAdTag TagOfMenu() {
  return SceneDictator::IsInGameScene() ? rewarded_ads_control_pause
                                        : rewarded_ads_control_settings;
}

// When no popup comes of the visit, the tag is simply dropped.
static void Open(const Visit& visit, HeyZapAdTag tag) {
  if (auto* const popup = visit.Show<WGAdsControlPopup>()) popup->InitEntryTag(tag);
}

static const Door fromMenus(
    kAllGames, "WGAdsControlPopup",
    [](const Visit& visit) {
      // A button's visit is passed on as it is, with no place named. Settings keep their visit
      // too; for other origins a new one with only showNext set takes its place, so nothing else
      // of the old visit gets through.
      if (visit.from == Visit::Button) return Open(visit, unknown);
      Open(visit.from == Visit::Settings ? visit : Visit{.showNext = true}, TagOfMenu());
    },
    [](const Visit& visit) {
      // A button may always open the popup. For others AdsManager decides, and hears whether it is
      // the menu that asks.
      return visit.from == Visit::Button ||
             AdsManager::ShowAdsControlButtons(visit.from == Visit::Menu);
    });

static const Door besideBanner(kAllGames, "AdsControlByButton", [](const Visit& visit) {
  Open(visit, rewarded_ads_control_button);
});

static void OnClickAdControl(WGFeatureMenu& menu) {
  // Comes before all else, so that without internet the menu stays open and no access point is
  // recorded.
  if (menu.HasNoInternet()) return;
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::adscontrol_featuremenu_adscontrol_button;
  menu.Close();
  WGAdsControlPopup::Open(TagOfMenu());
  PurchasePoint::current = TrackerPurchasePoints::Feature_Menu_Ads_Control;
}

static void SetupAdControl(WGFeatureMenu& menu) {
  // Checked before getNewItem, so that no empty entry is left in the menu.
  if (!AdsManager::ShowAdsControlMenuItem()) return;
  menu.getNewItem()->Setup(
      {.onClickAction = {&menu, [&menu] { OnClickAdControl(menu); }},
       .enabled = true,
       .itemSprite = "economy/badges/no-ads",
       .featureNameText = Localization::Localize("ads_control_upper", "Ad Control")});
}
static const FeatureMenuEntry inMenu(kAllGames, FeatureMenuEntry::AdControl, SetupAdControl);

static const StartOffer adsControlOnce(kAllGames, 240, [](Arrival&) {
  const auto* const ads = AdsUIController::Instance();
  // The controller is missing outside the lobby and the game scene, and then nothing is offered.
  if (ads && ads->CanShowAdsControlPopup(false)) WGAdsControlPopup::Open(rewarded_ads_control_auto);
});

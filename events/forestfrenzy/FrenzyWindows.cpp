/*
 * Ties the forest scene to a window of the game and fills in the popups shown inside it. Enabling
 * the proxy window blocks banner ads and opens the overlay scene; disabling it undoes both. The
 * out-of-shovels popup sends the player on to a level through ZirovoVuvovoManager, and the reward
 * popup replays a payment that the manager has made before.
 */
#include "events/forestfrenzy/FrenzyWindows.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/forestfrenzy/ZirovoVuvovoManager.h"
#include "ui/windows/DescribeWindowManager.h"

DESCRIBE(ZirovoVuvovoMonolithProxy, Component) {}
static const auto windows = DescribeWindowManager<ZirovoVuvovoWindowManager, ZirovoVuvovoWindow>(
    "ZirovoVuvovoWindowManager", "ZirovoVuvovoWindow");
DESCRIBE(ZirovoVuvovoInfoPopup, Component) {}
DESCRIBE(ZirovoVuvovoOutOfShovelsPopup, Component) {
  REQUIRED(closeButton, playButton, description, playButtonText);
}
DESCRIBE(ZirovoVuvovoForestCompleteRewardPopup, Component) {
  REQUIRED(coins_anim, text_reward_amount);
}

std::string FrenzyLevelText() {
  return Format(Localization::Localize("level_#_upper", "LEVEL {0}"), MetaGame().PlayerLevel());
}

static void AllowBanners(bool allowed) {
  if (auto* const ads = AdsUIController::Instance()) ads->SetBannerAdsUnblocked(allowed);
}

void ZirovoVuvovoMonolithProxy::OnEnabled() {
  AllowBanners(false);
  // If the scene does not open, the window would stay with nothing in it and banners blocked, so
  // it closes itself at once.
  if (!OverlayScene::Open(SceneType::ZirovoVuvovoEvent, {},
                          {this, &ZirovoVuvovoMonolithProxy::Close}))
    Close();
}

void ZirovoVuvovoMonolithProxy::OnDisabled() {
  AllowBanners(true);
  OverlayScene::Close(SceneType::ZirovoVuvovoEvent);
}

void ZirovoVuvovoOutOfShovelsPopup::OnStart() {
  playButtonText->SetText(FrenzyLevelText());
  description->SetText(Localization::Localize(
      "forest_frenzy_info_pg1",
      "Play levels to collect #currency. Each #currency_s earns one SHOVEL."));
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
  playButton->clicked.Add(this, [this] {
    // This popup goes first, because the manager then closes the whole scene around it.
    KVQWindow::CloseWindow(object());
    ZirovoVuvovoManager::Instance()->OnPlayLevelButtonClicked();
  });
}

void ZirovoVuvovoForestCompleteRewardPopup::OnStart() {
  const Decimal& prize = ZirovoVuvovoEcon::ForestCompleteReward;
  text_reward_amount->SetText(AmountText(prize));
  // The balance holds the prize by now, so the count starts below it: with 1250 credits and a
  // prize of 250 it runs from 1000 to 1250.
  fromValue = App::Player()->credits().ToInt() - prize.ToInt();
  coins_anim->SetStatViewValue(fromValue);
  coins_anim->OnCompleteCallback = {this, [this] { KVQWindow::CloseWindow(object()); }};
  // The end of the count is read when the animation starts, half a second from now.
  After(0.5f, "coins", {this, [this] { coins_anim->Play(fromValue, App::Player()->credits()); }});
}

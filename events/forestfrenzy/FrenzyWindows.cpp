#include "events/forestfrenzy/FrenzyWindows.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/forestfrenzy/ZirovoVuvovoManager.h"
#include "ui/windows/DescribeWindowManager.h"

using Proxy = ZirovoVuvovoMonolithProxy;
using OutOfShovels = ZirovoVuvovoOutOfShovelsPopup;
using Reward = ZirovoVuvovoForestCompleteRewardPopup;

static const auto proxy = Describe<Proxy, Component>("ZirovoVuvovoMonolithProxy");
static const auto windows = DescribeWindowManager<ZirovoVuvovoWindowManager, ZirovoVuvovoWindow>(
    "ZirovoVuvovoWindowManager", "ZirovoVuvovoWindow");
static const auto info = Describe<ZirovoVuvovoInfoPopup, Component>("ZirovoVuvovoInfoPopup");
static const auto outOfShovels = Describe<OutOfShovels, Component>("ZirovoVuvovoOutOfShovelsPopup")
                                     .Required("closeButton", &OutOfShovels::closeButton)
                                     .Required("playButton", &OutOfShovels::playButton)
                                     .Required("description", &OutOfShovels::description)
                                     .Required("playButtonText", &OutOfShovels::playButtonText);
static const auto reward = Describe<Reward, Component>("ZirovoVuvovoForestCompleteRewardPopup")
                               .Required("coins_anim", &Reward::coins_anim)
                               .Required("text_reward_amount", &Reward::text_reward_amount);

std::string FrenzyLevelText() {
  return Format(Localization::Localize("level_#_upper", "LEVEL {0}"), MetaGame().PlayerLevel());
}

static void AllowBanners(bool allowed) {
  if (auto* const ads = AdsUIController::Instance()) ads->SetBannerAdsUnblocked(allowed);
}

void Proxy::OnEnabled() {
  AllowBanners(false);
  if (!OverlayScene::Open(SceneType::ZirovoVuvovoEvent, {}, {this, &Proxy::Close})) Close();
}

void Proxy::OnDisabled() {
  AllowBanners(true);
  OverlayScene::Close(SceneType::ZirovoVuvovoEvent);
}

void OutOfShovels::OnStart() {
  playButtonText->SetText(FrenzyLevelText());
  description->SetText(
      Format(Localization::Localize("forest_frenzy_info_pg1",
                                    "Play levels to collect {0}. Each {1} earns one SHOVEL."),
             Localization::Localize(Localization::CURRENCY, Localization::CURRENCY),
             Localization::Localize(Localization::CURRENCYS, Localization::CURRENCYS)));
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
  playButton->clicked.Add(this, [this] {
    KVQWindow::CloseWindow(object());
    ZirovoVuvovoManager::Instance()->OnPlayLevelButtonClicked();
  });
}

void Reward::OnStart() {
  const Decimal& prize = ZirovoVuvovoEcon::ForestCompleteReward;
  text_reward_amount->SetText(AmountText(prize));
  fromValue = App::Player()->credits().ToInt() - prize.ToInt();
  coins_anim->SetStatViewValue(fromValue);
  coins_anim->OnCompleteCallback = {this, [this] { KVQWindow::CloseWindow(object()); }};
  After(0.5f, "coins", {this, [this] { coins_anim->Play(fromValue, App::Player()->credits()); }});
}

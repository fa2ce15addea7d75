#include "games/restaurant/hud/LDQFeatureMenu.h"

#include "app/InPlaceOf.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "ui/windows/Doors.h"

namespace Larderlux {

using This = LDQFeatureMenu;
static const auto described = Describe<This, WGFeatureMenu>("LDQFeatureMenu");
static const auto describedItem =
    Describe<LDQFeatureMenuItem, FeatureMenuItem>("LDQFeatureMenuItem");
static const InPlaceOf<WGFeatureMenu, This> menu(kRestaurantGame);
static const InPlaceOf<FeatureMenuItem, LDQFeatureMenuItem> row(kRestaurantGame);

static constexpr std::string_view kNews = "LDQNewsPopup", kMap = "LDQMapListPopup";
static constexpr std::string_view playSprite = "pictures/slot-machine",
                                  restaurantSprite = "pictures/fork-and-knife-with-plate",
                                  buySprite = "economy/badges/stall",
                                  newsSprite = "pictures/newspaper",
                                  mapSprite = "pictures/world-map";

// ---- the rows ----

void This::SetupMenuItems() {
  SetupPlayItem();
  SetupRestaurantItem();
  SetupBuyItem();
  SetupNewsItem();
  SetupMapItem();
  SetupAdControl();
  SetupItem(FeatureMenuEntry::MoreGames);
}

void This::AddRow(std::string_view title, std::string_view sprite, void (This::*action)(),
                  int count) {
  LDQFeatureMenuItemConfig config{{.onClickAction = {this, action},
                                   .enabled = true,
                                   .itemSprite = std::string(sprite),
                                   .featureNameText = std::string(title),
                                   .featureUnlockLevel = 1},
                                  {}};
  if (count > 0) config.notificationMessage = ToText(count);
  static_cast<LDQFeatureMenuItem*>(getNewItem())->Setup(config);
}

void This::SetupPlayItem() {
  AddRow("Play", playSprite, &This::OnClickPlayItem);
}

void This::SetupRestaurantItem() {
  AddRow("RESTAURANT", restaurantSprite, &This::OnClickRestaurantItem, RestaurantTodoCount());
}

void This::SetupBuyItem() {
  AddRow("BUY COINS & SPINS", buySprite, &This::OnClickBuyItem);
}

void This::SetupNewsItem() {
  if (!Doors::Offers(kNews, Visit::Menu)) return;
  AddRow("RESTAURANT NEWS", newsSprite, &This::OnClickNewsItem, SlotHooks::Get().unseenNewsCount());
}

void This::SetupMapItem() {
  if (Doors::Offers(kMap, Visit::Menu)) AddRow("MAP", mapSprite, &This::OnClickMapItem);
}

// ---- where they lead ----

void This::GoTo(SceneType scene) {
  if (MetaGame().getActiveSceneType() == scene) return Close();
  MetaGame().LoadScene(scene, false);
}

void This::OnClickBuyItem() {
  WGStoreProxy::Open(TrackerPurchasePoints::Game_Store);
  Close();
}

void This::OnClickNewsItem() {
  Close();
  Doors::Open(kNews, {.from = Visit::Menu});
}

void This::OnClickMapItem() {
  Doors::Open(kMap, {.from = Visit::Menu});
  Close();
}

// ---- a row ----

Label* LDQFeatureMenuItem::NotiMessageTxt() const {
  return NotiMessage()->GetBelow<Label>();
}

void LDQFeatureMenuItem::Setup(const FeatureMenuItemConfig& config) {
  FeatureMenuItem::Setup(config);
  NotiMessage()->SetActive(false);
}

void LDQFeatureMenuItem::Setup(const This::LDQFeatureMenuItemConfig& config) {
  Setup(static_cast<const FeatureMenuItemConfig&>(config));
  if (!config.notificationMessage) return;
  NotiMessage()->SetActive(true);
  NotiMessageTxt()->SetText(*config.notificationMessage);
}

}  // namespace Larderlux

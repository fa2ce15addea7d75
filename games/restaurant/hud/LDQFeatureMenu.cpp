/*
 * Builds the rows of the restaurant game's menu and leads their taps to a scene, the store or a
 * popup. The rows of this game go through AddRow, which wraps title, picture, action and count in
 * a config and hands it to a new item. The ad control and MoreGames use the base class's SetupItem
 * instead. Counts are read while the rows are built.
 */
#include "games/restaurant/hud/LDQFeatureMenu.h"

#include "app/InPlaceOf.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/rivals/LDQNewsPopup.h"
#include "ui/windows/Doors.h"

namespace Larderlux {

DESCRIBE(LDQFeatureMenu, WGFeatureMenu) {}
DESCRIBE(LDQFeatureMenuItem, FeatureMenuItem) {}
static const InPlaceOf<WGFeatureMenu, LDQFeatureMenu> menu(kRestaurantGame);
static const InPlaceOf<FeatureMenuItem, LDQFeatureMenuItem> row(kRestaurantGame);

static constexpr std::string_view kFeatureMenuNews = "LDQNewsPopup", kMap = "LDQMapListPopup";
static constexpr std::string_view playSprite = "pictures/slot-machine",
                                  restaurantSprite = "pictures/fork-and-knife-with-plate",
                                  buySprite = "economy/badges/stall",
                                  newsSprite = "pictures/newspaper",
                                  mapSprite = "pictures/world-map";

// ---- the rows ----

void LDQFeatureMenu::SetupMenuItems() {
  SetupPlayItem();
  SetupRestaurantItem();
  SetupBuyItem();
  SetupNewsItem();
  SetupMapItem();
  SetupAdControl();
  SetupItem(FeatureMenuEntry::MoreGames);
}

void LDQFeatureMenu::AddRow(std::string_view title, std::string_view sprite,
                            void (LDQFeatureMenu::*action)(), int count) {
  LDQFeatureMenuItemConfig config{{.onClickAction = {this, action},
                                   .enabled = true,
                                   .itemSprite = std::string(sprite),
                                   .featureNameText = std::string(title),
                                   .featureUnlockLevel = 1},
                                  {}};
  // With 0 the message stays unset and the row shows no count; 3 becomes the text "3".
  if (count > 0) config.notificationMessage = ToText(count);
  // The cast is unchecked and relies on the replacement of FeatureMenuItem registered above. The
  // config's static type picks the Setup that can show a count.
  static_cast<LDQFeatureMenuItem*>(getNewItem())->Setup(config);
}

void LDQFeatureMenu::SetupPlayItem() {
  AddRow("Play", playSprite, &LDQFeatureMenu::OnClickPlayItem);
}

void LDQFeatureMenu::SetupRestaurantItem() {
  AddRow("RESTAURANT", restaurantSprite, &LDQFeatureMenu::OnClickRestaurantItem,
         RestaurantTodoCount());
}

void LDQFeatureMenu::SetupBuyItem() {
  AddRow("BUY COINS & SPINS", buySprite, &LDQFeatureMenu::OnClickBuyItem);
}

void LDQFeatureMenu::SetupNewsItem() {
  // Without an offer there is no row, and the unseen news are not counted either.
  if (!Doors::Offers(kFeatureMenuNews, Visit::Menu)) return;
  AddRow("RESTAURANT NEWS", newsSprite, &LDQFeatureMenu::OnClickNewsItem,
         LDQNewsPopup::UnseenNewsCount());
}

void LDQFeatureMenu::SetupMapItem() {
  if (Doors::Offers(kMap, Visit::Menu)) AddRow("MAP", mapSprite, &LDQFeatureMenu::OnClickMapItem);
}

// ---- where they lead ----

void LDQFeatureMenu::GoTo(SceneType scene) {
  // On the slot screen a tap on Play finds its own scene active, so the menu closes and nothing is
  // loaded.
  if (MetaGame().getActiveSceneType() == scene) return Close();
  MetaGame().LoadScene(scene, false);
}

void LDQFeatureMenu::OnClickBuyItem() {
  WGStoreProxy::Open(TrackerPurchasePoints::Game_Store);
  Close();
}

void LDQFeatureMenu::OnClickNewsItem() {
  Close();
  Doors::Open(kFeatureMenuNews, {.from = Visit::Menu});
}

void LDQFeatureMenu::OnClickMapItem() {
  Doors::Open(kMap, {.from = Visit::Menu});
  Close();
}

// ---- a row ----

Label* LDQFeatureMenuItem::NotiMessageTxt() const {
  return NotiMessage()->GetBelow<Label>();
}

// Hides the count first, whatever the row. The overload below switches it back on, so it has to
// call this one before it looks at the message.
void LDQFeatureMenuItem::Setup(const FeatureMenuItemConfig& config) {
  FeatureMenuItem::Setup(config);
  NotiMessage()->SetActive(false);
}

void LDQFeatureMenuItem::Setup(const LDQFeatureMenu::LDQFeatureMenuItemConfig& config) {
  // The cast to the base config picks the other overload; without it this function would call
  // itself without end.
  Setup(static_cast<const FeatureMenuItemConfig&>(config));
  if (!config.notificationMessage) return;
  NotiMessage()->SetActive(true);
  NotiMessageTxt()->SetText(*config.notificationMessage);
}

}  // namespace Larderlux

// The ways into the store from lobby, counters and menus.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreProxy.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/WGUnlockableUIElement.h"
#include "ui/windows/Doors.h"

namespace {
// Keeps the store button hidden until the player's level meets the one set in the game's economy.
class UnlockableUIStoreButton : public WGUnlockableUIElement {
  bool FeatureHidden() const override {
    return !GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                           App::getGameEcon()->storeButtonDisplayLevel);
  }
};
}  // namespace

DESCRIBE(UnlockableUIStoreButton, WGUnlockableUIElement) {}
static const StagePart inDock(kAllGames, StagePart::Dock, 10, "economy/store/Entry");

// The category is a key of the store's list, and an empty one asks for no particular section.
static void OpenAt(std::string category, const Visit& visit) {
  WGStoreProxy::Open(
      PurchasePoint::current,
      {.focus = std::move(category), .showNext = visit.showNext, .onClose = visit.back});
}

static const Door store(kAllGames, "WGStoreProxy", [](const Visit& visit) { OpenAt({}, visit); });
// Uses the same text under which CoinCategory files its section, so the scroll can find it.
static const Door coins(kAllGames, "CoinStore", [](const Visit& visit) {
  OpenAt(MetaGame().GetCoinStoreBannerText(), visit);
});
// The second function tests the same condition under which CreatePackItems makes the gems section,
// so this door does not lead to a section that was never made.
static const Door storeGems(
    kAllGames, "GemStore", [](const Visit& visit) { OpenAt(GameStoreUI::GemsTitle(), visit); },
    [](const Visit&) { return MetaGame().GemsUnlocked(); });

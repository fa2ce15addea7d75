// For scripts: puts the player into any forest, in any state.

#include "app/NotificationCenter.h"
#include "engine/play/Driver.h"
#include "features/forestmap/ForestMaps.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/model/GVQPlayer.h"

namespace Groveline {

// Changes just what the JSON names and answers with the resulting state; without arguments it only
// reports.
static DriverAnswer SetForest(Driver&, const std::string& rest) {
  GVQForestManager* const forest = GVQForestManager::Instance();
  if (!forest) return DriverAnswer::Error("there is no forest in this game, or not yet");
  GVQPlayer& player = *GVQPlayer::Instance();
  if (!rest.empty()) {
    const auto wanted = Json::Parse(rest);
    if (!wanted) return DriverAnswer::Error("that is no JSON");
    const Json& state = *wanted;
    if (state.Has("forest")) {
      // The forest comes first because the new map below is made for currentForestID.
      forest->Hack_SetForestLevel(state["forest"].Int());
      player.currentChestID = player.currentForestID;
    }
    if (state.Has("trees"))
      player.forestMapData =
          ForestMaps::CreateMap(player.currentForestID, state["trees"].Int(), 0, false);
    // Works on the map as it now stands, so spots of a map just built by "trees" can be damaged in
    // the same call. Ids that match no spot are passed over.
    for (const Json& id : state["damaged"])
      for (MapItem& spot : *player.forestMapData.GetForestData())
        if (spot.id == id.Int()) spot.status = MapItem::kDamaged;
    // An absent number falls back to the current value, so acorns and shields stay as they are.
    player.SetAcorns(state["acorns"].Int(player.acorns()));
    player.shields = state["shields"].Int(player.shields);
    // Sets every bit of the record. False or absent leaves it alone; this cannot take tutorials
    // back.
    if (state["taught"].Bool()) player.tutorialCompleted = ~0;
    player.SaveState();
    // Posted after all changes, so listeners never meet a half-set player.
    for (const std::string_view notice : {"OnPlayerDataUpdated", "OnStarsUpdated"})
      NotificationCenter::DefaultCenter()->PostNotification(nullptr, notice);
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnShieldBalanceUpdated");
    ForestHooks::Get().flushPlayerData.Run();
  }
  return DriverAnswer::Of({Json()
                               .Set("forest", player.currentForestID)
                               .Set("trees", forest->CurrentForestGrowth())
                               .Set("acorns", player.acorns())
                               .Set("shields", player.shields)
                               .Set("level_acorns", player.starsLevelBalance())});
}

// The example moves to forest 3 with 9 trees, damages spot 2, sets 500 acorns and leaves the
// shields alone.
static const DriverCommand command(
    "forest", R"([{"forest": 3, "trees": 9, "damaged": [2], "acorns": 500, "taught": true}])",
    "tells how the player's forest stands, or sets it; taught: every tutorial is done", SetForest,
    DriverCommand::kOnScreen);

}  // namespace Groveline

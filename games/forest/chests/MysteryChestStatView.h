#pragma once
// A row of small chests, one for each of the level: grey, and in colour once it is collected. One
// stands above the board, another on the screen that opens them.

#include "engine/scene/Component.h"

namespace Groveline {

class MysteryChestStatView : public Component {
 public:
  static constexpr std::string_view kUpdate = "UpdateMysteryChestStatView";
  static inline Ref<MysteryChestStatView> Instance;  // that of the board

  Ref<SceneObject> parent;  // below this object
  std::vector<Ref<Image>> chestIcons;
  bool autoUpdate = true;  // off: shows only what it is told

  void UpdateMysteryChestStatView();
  void SetBalanceNow(int collected, int total);
  int GetCollectedChestCount() const;
  Vec2 GetNextTileIconPosition() const;  // where the chest collected last has to fly
  SceneObject* GetTileIcon(int index) const;
  void HideIcon(int index);

  void OnCreated() override;
  void OnStart() override { UpdateMysteryChestStatView(); }
};

}  // namespace Groveline

#pragma once
// One titled section of the store's list. Its title is the first child of its contents.

#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

class PackFlow;

class GameStoreCategory : public Component {
 public:
  Ref<SceneObject> obj_category_title;
  Ref<Label> text_category_title;
  std::vector<Ref<SceneObject>> ornaments;  // of the title, unless the game has its own
  Ref<PackFlow> layout_pack_contents;

  void Setup(std::string_view categoryTitle, bool showTitle);
  void SetSpacing(float verticalSpacing);  // Nothing calls this yet.
  int GetFirstAvailableSiblingIndex() const { return 1; }
  SceneObject* XfmPackageContents() const;
  // A copy of that template of the shelf "Store", before all other items. None without it.
  SceneObject* AddFirst(std::string_view moldkit) const;
};

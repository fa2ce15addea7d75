/*
 * Fills one titled section of the store list: it sets the title and spacing, and puts copied
 * templates into the layout that holds the section's items.
 */
#include "economy/store/GameStoreCategory.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/resources/MoldkitLoader.h"
#include "economy/store/PackFlow.h"
#include "engine/data/Text.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(GameStoreCategory, Component) {
  REQUIRED(obj_category_title, text_category_title, layout_pack_contents);
  FIELDS(ornaments);
}

void GameStoreCategory::Setup(std::string_view categoryTitle, bool showTitle) {
  text_category_title->SetText(Format(MetaGame().GetTitleFormat(), categoryTitle));
  // The label already holds the formatted title here, so the ornaments show only when the game's
  // format left the title unchanged.
  for (SceneObject* const ornament : ornaments)
    ornament->SetActive(text_category_title->text() == categoryTitle);
  obj_category_title->SetActive(showTitle);
}

void GameStoreCategory::SetSpacing(float verticalSpacing) {
  layout_pack_contents->SetVerticalSpacing(verticalSpacing);
}

SceneObject* GameStoreCategory::XfmPackageContents() const {
  return layout_pack_contents->object();
}

SceneObject* GameStoreCategory::AddFirst(std::string_view moldkit) const {
  const SceneObject* const original = MoldkitLoader::LoadMoldkit("Store", moldkit);
  if (!original) return nullptr;
  SceneObject* const item = SceneObject::Copy(original, XfmPackageContents());
  // Index 1 keeps the title at 0. A second call lands in front of what the first one added.
  item->SetIndex(static_cast<size_t>(GetFirstAvailableSiblingIndex()));
  return item;
}

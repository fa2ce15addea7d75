#pragma once
// A subcategory as the player sees it: the button of the offer, and a small tile for lists.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class QZRCategoryButton : public Component {
 public:
  Ref<Image> categoryImage;
  Ref<Label> categoryName;
  Ref<SceneObject> categoryRankNotification;
  Ref<Label> categoryRank;
  Ref<Image> eventIcon;
  Ref<SceneObject> badgePlace;  // for the mark of the bonus category
  bool animating = false;

  void SetCategoryButton(SpriteRef image, const std::string& name, int rank, SpriteRef eventSprite);
  void SetCategoryName(std::string_view name);         // Nothing calls this yet.
  const std::string& getCat() const { return myCat; }  // Nothing calls this yet.

 private:
  std::string myCat;
};

class QZRCategoryDisplay : public Component {
 public:
  Ref<Label> categoryNameText;  // optional
  Ref<Image> categoryImage;
  Ref<Label> crownText, completedText;

  void DisplayCategory(std::string_view name, SpriteRef catSprite, bool grayOut);
  void DisplayCategoryDetails(int crowns, int completedPercentage);
};

#include "games/trivia/categories/QZRCategoryButton.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/categories/QZRCategorySelection.h"

using This = QZRCategoryButton;
using Tile = QZRCategoryDisplay;
static const auto described =
    Describe<This, Component>("QZRCategoryButton")
        .Required("categoryImage", &This::categoryImage)
        .Required("categoryName", &This::categoryName)
        .Required("categoryRankNotification", &This::categoryRankNotification)
        .Required("categoryRank", &This::categoryRank)
        .Required("eventIcon", &This::eventIcon)
        .Required("badgePlace", &This::badgePlace);
static const auto describedTile = Describe<Tile, Component>("QZRCategoryDisplay")
                                      .Field("categoryNameText", &Tile::categoryNameText)
                                      .Required("categoryImage", &Tile::categoryImage)
                                      .Field("crownText", &Tile::crownText)
                                      .Field("completedText", &Tile::completedText);

void This::SetCategoryButton(SpriteRef image, const std::string& name, int rank,
                             SpriteRef eventSprite) {
  myCat = name;
  if (image) categoryImage->SetSprite(image);
  const std::string shown = QZRCategorySelection::ToUpperCategory(Replace(name, "FTUX", ""));
  categoryName->SetText(shown.empty() ? "NULL" : shown);
  categoryRank->SetText(ToText(rank));
  categoryRankNotification->SetActive(rank > 0);
  eventIcon->SetSprite(eventSprite);
  eventIcon->object()->SetActive(static_cast<bool>(eventSprite));
}

void This::SetCategoryName(std::string_view name) {
  categoryName->SetText(Replace(name, "FTUX", ""));
}

void Tile::DisplayCategory(std::string_view name, SpriteRef catSprite, bool grayOut) {
  if (categoryNameText) categoryNameText->SetText(name);
  categoryImage->SetSprite(catSprite);
  categoryImage->SetColor(grayOut ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1});
}

void Tile::DisplayCategoryDetails(int crowns, int completedPercentage) {
  if (crownText) crownText->SetText(ToText(crowns));
  if (completedText) completedText->SetText(Format("{0}%", completedPercentage));
}

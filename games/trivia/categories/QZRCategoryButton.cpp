/*
 * Fills the two views of a subcategory from values that the caller has looked up. The button keeps
 * the full name in myCat and shows a tidied one, while the tile only displays what it is given.
 */
#include "games/trivia/categories/QZRCategoryButton.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/categories/QZRCategorySelection.h"

DESCRIBE(QZRCategoryButton, Component) {
  REQUIRED(categoryImage, categoryName, categoryRankNotification, categoryRank, eventIcon,
           badgePlace);
}
DESCRIBE(QZRCategoryDisplay, Component) {
  REQUIRED(categoryImage);
  FIELDS(categoryNameText, crownText, completedText);
}

void QZRCategoryButton::SetCategoryButton(SpriteRef image, const std::string& name, int rank,
                                          SpriteRef eventSprite) {
  myCat = name;
  // An empty image leaves the former one in place, whereas an empty event sprite below hides its
  // icon.
  if (image) categoryImage->SetSprite(image);
  // The marker is cut from the shown text only; myCat keeps it.
  const std::string shown = QZRCategorySelection::ToUpperCategory(Replace(name, "FTUX", ""));
  categoryName->SetText(shown.empty() ? "NULL" : shown);
  categoryRank->SetText(ToText(rank));
  // Rank 0 shows no badge, which the reveal also uses while names are spinning.
  categoryRankNotification->SetActive(rank > 0);
  eventIcon->SetSprite(eventSprite);
  eventIcon->object()->SetActive(static_cast<bool>(eventSprite));
}

void QZRCategoryButton::SetCategoryName(std::string_view name) {
  categoryName->SetText(Replace(name, "FTUX", ""));
}

void QZRCategoryDisplay::DisplayCategory(std::string_view name, SpriteRef catSprite, bool grayOut) {
  if (categoryNameText) categoryNameText->SetText(name);
  categoryImage->SetSprite(catSprite);
  // White is set explicitly, so a tile that was grey before recovers when it is used again.
  categoryImage->SetColor(grayOut ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1});
}

void QZRCategoryDisplay::DisplayCategoryDetails(int crowns, int completedPercentage) {
  // Both labels are optional, so one tile can serve lists with and without these details.
  if (crownText) crownText->SetText(ToText(crowns));
  if (completedText) completedText->SetText(Format("{0}%", completedPercentage));
}

/*
 * Matches every subcategory of the question bank with the name of a sprite, and hands out sprites
 * by those names. The lists are read into config once. Init turns them into two maps, and the
 * getters call it themselves before they look anything up. While there is no bank yet, Init
 * returns with hasInit still false, so a later call tries again.
 */
#include "games/trivia/bank/QZRUtils.h"

#include "app/SceneManagers.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Sprites.h"
#include "events/frame/WGEventHandler.h"
#include "games/trivia/bank/QZRDataParser.h"

#include <algorithm>

using QZRIcon = QZRIconConfig::QZRIcon;

DESCRIBE(QZRUtils, Component) {}
static const GameManager<QZRUtils> utilsManager(Games{GameId::Quizline}, "QZRUtils", 6);

static std::vector<QZRIcon> ReadIcons(const Json& list) {
  std::vector<QZRIcon> icons;
  for (const Json& entry : list) {
    icons.push_back({entry["name"].Text(), {}, entry["sprite"].Text()});
    for (const Json& name : entry["translations"]) icons.back().translations.push_back(name.Text());
  }
  return icons;
}

static bool Translates(const QZRIcon& icon, std::string_view cat) {
  return std::ranges::any_of(icon.translations,
                             [cat](const auto& name) { return EqualsIgnoreCase(name, cat); });
}

static SpriteRef Look(const std::map<std::string, std::string>& sprites, const std::string& name) {
  const auto found = sprites.find(name);
  return found == sprites.end() ? SpriteRef() : Sprites::Get(found->second);
}

void QZRUtils::InitKestrelSingleton() {
  // A missing or unreadable resource ends as an empty Json instead of stopping the start.
  const Json lists =
      Json::Parse(Resources::Text("games/trivia/icons").value_or("")).value_or(Json());
  // Filled by position, so the order has to stay that of the fields in QZRIconConfig.
  config = {ReadIcons(lists["icons"]), ReadIcons(lists["eventIcons"]),
            ReadIcons(lists["specialCats"])};
}

void QZRUtils::Init(bool forceUpdate) {
  auto* const bank = QZRDataParser::Instance();
  if (!bank || (hasInit && !forceUpdate)) return;
  for (const QZRPrimaryCategory& primary : bank->getAllSubCategories()) {
    for (const std::string& cat : primary.subCategories) {
      // The bank's name may be the English one or a translation, in upper or lower case.
      auto icon = std::ranges::find_if(config.icons, [&](const QZRIcon& known) {
        return EqualsIgnoreCase(known.name, cat) || Translates(known, cat);
      });
      // Without an icon of its own a subcategory takes that of its primary, here by exact name.
      // With neither it gets no entry, and Look returns an empty sprite.
      if (icon == config.icons.end())
        icon = std::ranges::find(config.icons, primary.name, &QZRIcon::name);
      if (icon != config.icons.end()) categoryIconData[cat] = icon->sprite;
    }
  }
  // emplace keeps entries that exist, so what was matched above wins. This adds the English names
  // and the primaries, which the bank's subcategories may not contain.
  for (const QZRIcon& icon : config.icons) categoryIconData.emplace(icon.name, icon.sprite);
  for (const QZRIcon& icon : config.specialCats) categoryIconData.emplace(icon.name, icon.sprite);
  for (const QZRIcon& icon : config.eventIcons) eventIconData[icon.name] = icon.sprite;
  hasInit = true;
}

SpriteRef QZRUtils::GetCategoryIcon(const std::string& category) {
  Init();
  return Look(categoryIconData, category);
}

SpriteRef QZRUtils::GetEventIcon(const WGEventHandler* handler) {
  Init();
  return handler ? Look(eventIconData, ToText(handler->EventType())) : SpriteRef();
}

std::string QZRUtils::GetEnglishIconNameForCategory(std::string_view cat) const {
  // Reads config directly, so it needs no Init. An English name matches no translation and comes
  // back unchanged, as does an unknown one.
  for (const QZRIcon& icon : config.icons)
    if (Translates(icon, cat)) return icon.name;
  return std::string(cat);
}

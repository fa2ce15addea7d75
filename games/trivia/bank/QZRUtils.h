#pragma once
// The icon of each subcategory and trivia event, and a subcategory's English name. They are listed
// in the resource "games/trivia/icons".

#include "app/KestrelSingleton.h"
#include "engine/draw/Sprite.h"

#include <map>

class WGEventHandler;

struct QZRIconConfig {
  struct QZRIcon {
    std::string name;
    std::vector<std::string> translations;
    std::string sprite;  // by name, so that none is loaded before it is asked for
  };
  std::vector<QZRIcon> icons;       // of subcategories, and of primaries for those without one
  std::vector<QZRIcon> eventIcons;  // by the event's type
  std::vector<QZRIcon> specialCats;
};

class QZRUtils : public KestrelSingleton<QZRUtils> {
 public:
  void Init(bool forceUpdate = false);
  SpriteRef GetCategoryIcon(const std::string& category);  // none when it has none
  SpriteRef GetEventIcon(const WGEventHandler* handler);
  std::string GetEnglishIconNameForCategory(std::string_view cat) const;

 private:
  void InitKestrelSingleton() override;
  QZRIconConfig config;
  std::map<std::string, std::string> categoryIconData, eventIconData;
  bool hasInit = false;
};

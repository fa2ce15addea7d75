#pragma once
// Rows that the trivia game and the phrase game share. Each has a `Parser` with content for several
// locales, and stored switches that give answers away.

#include "app/player/CKeystash.h"
#include "app/support/PrettyPrint.h"
#include "common/Localization.h"
#include "debug/panel/DebugRows.h"
#include "engine/data/Json.h"
#include "platform/DeviceProperties.h"

#include <algorithm>

inline void ListStoredSwitch(DebugRows& rows, std::string_view member, const char* key) {
  rows.Edits(
      member, member, 0, [key] { return CKeystash::GetBool(key); },
      [key](bool on) { CKeystash::SetBool(key, on); });
}

// A whole page but for its Back.
template <class Parser>
void ListLocaleRows(DebugRows& rows, std::string_view loadedLabel) {
  static const std::vector<std::string> supported = [] {
    std::vector<std::string> names;
    for (const auto locale : ValuesOf<typename Parser::SupportedLocales>())
      names.emplace_back(NameOf(locale));
    return names;
  }();
  // One that is not supported counts as the first.
  const auto next = [](Parser& parser) {
    const std::string loaded = Replace(parser.QAHACK_getCurrentCagetoryEconLocale(), "-", "_");
    const size_t index = size_t(std::ranges::find(supported, loaded) - supported.begin());
    const size_t count = supported.size();
    parser.QAHACK_setCurrentCategoryEcon(Replace(supported[(index % count + 1) % count], "_", "-"));
  };

  rows.Shows("LocaleFromDevice", "Device: Language-Locale", -1, DeviceProperties::LocaleFromDevice);
  rows.Shows("LocaleFromEcon", loadedLabel, 0, &Parser::QAHACK_getCurrentCagetoryEconLocale);
  rows.Shows("LangFromLoc", "Localization System Language", 1,
             [] { return Localization::instance()->currentLanguage(); });
  rows.Button("HackLocale", "HackNextLocale", 2, next);
  rows.Shows("SupportedLocaleDisplay", "Supported Locales", 2,
             [] { return PrettyPrint::printJSON(JsonList(supported)); });
}

#include "debug/pages/DebugOPtions_Languages.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"

#include <algorithm>

using This = DebugOPtions_Languages;

static const DebugPage::Entry<This> page(kAllGames);

void This::LanguageClicked(std::string_view code) {
  Localization* const localization = Localization::instance();
  if (!localization) return;
  Prefs::SetString("Language", code);
  localization->startingLanguage = code;
  localization->SetCurrentLanguage(code);
  localization->setLocalizedCurrency(MetaGame().GetSpecialCurrencyLocalizationKey());
}

std::optional<This::Languages> This::LanguageStringToEnum(std::string_view text) {
  if (text.empty()) return Languages::en;
  for (const Languages language : ValuesOf<Languages>())
    if (EqualsIgnoreCase(NameOf(language), text)) return language;
  return std::nullopt;
}

void This::List(DebugRows& rows) {
  rows.BackToParent("DebugOptions_General");
  rows.In("Languages");
  rows.Shows("Language", "Language:", -1, [] { return Localization::Localize("Keys"); });
  const std::vector<std::string> tables = Localization::GetLanguageNames();
  for (const Languages language : ValuesOf<Languages>()) {
    const std::string code = Replace(NameOf(language), "_", "-");
    const bool written = std::ranges::count(tables, code);
    rows.Button(Replace(code, "-", ""), code, 0, [code] { LanguageClicked(code); })
        .Needs([written] { return written; }, "There are no texts in that language.");
  }
}

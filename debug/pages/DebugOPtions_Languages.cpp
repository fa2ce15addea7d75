/*
 * Lists a button for each language of the enum and switches the game to the one tapped. A button
 * depends on whether the localization has a table under the same code. A tap changes both the
 * stored preference and the running localization.
 */
#include "debug/pages/DebugOPtions_Languages.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"

#include <algorithm>

static const DebugPage::Entry<DebugOPtions_Languages> debugOPtionsLanguagesPage(kAllGames);

void DebugOPtions_Languages::LanguageClicked(std::string_view code) {
  Localization* const localization = Localization::instance();
  if (!localization) return;
  Prefs::SetString("Language", code);
  localization->startingLanguage = code;
  localization->SetCurrentLanguage(code);
  // Set again after the switch, because the name of the currency depends on the language now
  // current.
  localization->setLocalizedCurrency(MetaGame().GetSpecialCurrencyLocalizationKey());
}

std::optional<DebugOPtions_Languages::Languages> DebugOPtions_Languages::LanguageStringToEnum(
    std::string_view text) {
  if (text.empty()) return Languages::en;
  // Compares with the spelling in the enum, so "PT_BR" finds pt_br, but "pt-br" with a hyphen
  // finds nothing.
  for (const Languages language : ValuesOf<Languages>())
    if (EqualsIgnoreCase(NameOf(language), text)) return language;
  return std::nullopt;
}

void DebugOPtions_Languages::List(DebugRows& rows) {
  rows.BackToParent("DebugOptions_General");
  rows.In("Languages");
  rows.Shows("Language", "Language:", -1, [] { return Localization::Localize("Keys"); });
  const std::vector<std::string> tables = Localization::GetLanguageNames();
  for (const Languages language : ValuesOf<Languages>()) {
    // The enum cannot hold hyphens, but the table names use them: zh_TW becomes zh-TW for the code
    // and the label, and zhTW for the name of the row.
    const std::string code = Replace(NameOf(language), "_", "-");
    const bool written = std::ranges::count(tables, code);
    rows.Button(Replace(code, "-", ""), code, 0, [code] { LanguageClicked(code); })
        .Needs([written] { return written; }, "There are no texts in that language.");
  }
}

#pragma once
// Every text that a player reads, by key, in the language of the game. Code asks with the English
// text at hand, which stands for all that a table lacks:
//
//   Localization::Localize("no_thanks_upper", "NO THANKS")
//
// The table of a language is every "texts/de.txt" of the resources; each feature has its own.
// Lines are "key=text" with "\n" for a line break, or "// a comment".
// "key Mobile" wins over "key"; "key_singular" is the form for one. In texts, #currency (plural),
// #currency_s (singular), #currency_l and #currency_u (lower, upper case) stand for the special
// currency of the game, #game-name for its name. French has #currency_de, too: "d'étoiles".
//
// The one instance survives scene changes. "OnLocalize" is posted whenever a table was loaded.

#include "engine/scene/Component.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct LanguageTable {
  std::string name;  // code of the language, such as "de"
  std::string text;  // its lines
};

class Localization : public Component {
 public:
  static constexpr std::string_view ON_LOCALIZE = "OnLocalize";
  static constexpr std::string_view CURRENCY = "#currency";
  static constexpr std::string_view CURRENCYS = "#currency_s";
  static constexpr std::string_view CURRENCYL = "#currency_l";
  static constexpr std::string_view CURRENCYU = "#currency_u";
  static constexpr std::string_view CURRENCYDE = "#currency_de";
  static constexpr std::string_view GAME_NAME = "#game-name";

  static Localization* instance();  // none before the game has booted

  // The text of that key, else the default, else the key. Works without an instance, too.
  static std::string Localize(std::string_view key, std::string_view defaultValue = {},
                              bool singular = false);
  // With a number in it: one of a thing has a text of its own.
  static std::string Localize(std::string_view key, std::string_view many, std::string_view one,
                              int count);
  std::string Get(std::string_view key, std::string_view defaultValue = {}, bool singular = false);

  static std::string WithColon(std::string_view text);  // "LEVEL:", and "NIVEAU :" in French

  const std::string& currentLanguage() const { return mLanguage; }
  // Loads that table; nothing happens when it is loaded already. Callers go on with
  // setLocalizedCurrency.
  void SetCurrentLanguage(std::string_view name);
  // Nothing calls this yet. Switches to that language if the game offers it.
  std::string GetForLanguage(std::string_view language, std::string_view key,
                             std::string_view defaultValue = {}, bool singular = false);
  static std::vector<std::string> GetLanguageNames();
  std::optional<LanguageTable> FindLanguageAsset(std::string_view name) const;
  void Load(const LanguageTable& table);

  // Takes the names of the special currency from the table.
  void setLocalizedCurrency(std::string_view currencyKey);
  static void SetGameName(std::string_view gameName) { GameName = gameName; }

  std::string Currency, CurrencySingular, CurrencyLowerCase, CurrencyUpperCase, CurrencyOf;
  static std::string& GameName;

  std::string startingLanguage = "English";  // unless one is stored
  std::vector<std::string> languages;        // to choose from; empty: those that the game supports

  void OnCreated() override;

 private:
  std::string WithNames(std::string text) const;

  std::map<std::string, std::string, std::less<>> mDictionary;
  std::string mLanguage;
};

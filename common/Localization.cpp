/*
 * Looks up texts by key in one dictionary, which SetCurrentLanguage fills from the table of a
 * language. The static calls go through the instance that OnCreated registers. Load replaces the
 * dictionary and stores the choice before it posts ON_LOCALIZE, so listeners already find the new
 * texts. The names of the currency are read separately by setLocalizedCurrency and put in for
 * their tokens at lookup.
 */
#include "common/Localization.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "common/resources/Shelves.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

#include <algorithm>

static constexpr std::string_view kStoredLanguage = "Language";

std::string& Localization::GameName = PerWorld();

static Ref<Localization> mInstance;

DESCRIBE(Localization, Component) {
  FIELDS(startingLanguage, languages);
}

Localization* Localization::instance() {
  return mInstance;
}

void Localization::OnCreated() {
  // A second instance removes its own object and leaves before it can touch the stored language or
  // take the place of the first.
  if (mInstance) return object()->Destroy();
  mInstance = this;
  object()->Survive();
  if (languages.empty()) languages = MetaGame().GetSupportedLanguageNames();
  SetCurrentLanguage(Prefs::GetString(kStoredLanguage, startingLanguage));
  // The name is still empty if no table was found for the stored or starting language; then the
  // first one on offer is tried.
  if (mLanguage.empty() && !languages.empty()) SetCurrentLanguage(languages.front());
}

// ---- looking up ----

std::string Localization::Localize(std::string_view key, std::string_view defaultValue,
                                   bool singular) {
  if (mInstance) return mInstance->Get(key, defaultValue, singular);
  // Without an instance the text comes back as it is, with its # tokens still in it.
  return std::string(defaultValue.empty() ? key : defaultValue);
}

std::string Localization::Localize(std::string_view key, std::string_view many,
                                   std::string_view one, int count) {
  // Only a count of 1 asks for "key_singular"; 0 takes the text for many.
  return count == 1 ? Localize(key, one, true) : Localize(key, many);
}

std::string Localization::WithColon(std::string_view text) {
  return Format(Localize("with_colon", "{0}:"), text);
}

std::string Localization::Get(std::string_view key, std::string_view defaultValue, bool singular) {
  const auto mobile = mDictionary.find(Concat(key, " Mobile"));
  if (mobile != mDictionary.end()) return mobile->second;

  const std::string wanted = Concat(key, singular ? "_singular" : "");
  const auto found = mDictionary.find(wanted);
  if (found != mDictionary.end()) return WithNames(found->second);
  return WithNames(defaultValue.empty() ? wanted : std::string(defaultValue));
}

std::string Localization::WithNames(std::string text) const {
  if (!Contains(text, "#")) return text;
  // "#currency" begins all of its kind, so it comes after them.
  const std::pair<std::string_view, const std::string&> names[] = {
      {CURRENCYS, CurrencySingular}, {CURRENCYL, CurrencyLowerCase}, {CURRENCYU, CurrencyUpperCase},
      {CURRENCYDE, CurrencyOf},      {CURRENCY, Currency},           {GAME_NAME, GameName},
  };
  for (const auto& [token, name] : names) text = Replace(text, token, name);
  return text;
}

void Localization::setLocalizedCurrency(std::string_view currencyKey) {
  // Currency is set first because the other forms fall back on it. If the table has only the plain
  // key, with "Stars", the singular is "Stars" too, the upper case "STARS", and both the lower
  // case and CurrencyOf are "stars".
  Currency = Get(currencyKey, currencyKey);
  CurrencySingular = Get(Concat(currencyKey, "_singular"), Currency);
  CurrencyLowerCase = ToLower(Currency);
  CurrencyUpperCase = ToUpper(Currency);
  CurrencyOf = Get(Concat(currencyKey, "_de"), CurrencyLowerCase);
}

// ---- languages ----

// Some languages set a space before these signs, Spanish in "(8:59 h)". No line may begin with one.
static std::string KeepSigns(std::string text) {
  for (const char* sign : {"!", "?", ":", ";", "%", "h)"})
    text = Replace(text, Concat(" ", sign), Concat("\u00a0", sign));
  return text;
}

static std::map<std::string, std::string, std::less<>> Parse(std::string_view text) {
  std::map<std::string, std::string, std::less<>> entries;
  // A "\r\n" turns into two line breaks, and the empty line between them is dropped.
  for (const std::string& line : Split(Replace(text, "\r", "\n"), "\n", EmptyParts::Drop)) {
    // The first equals sign ends the key, so a value may contain more of them.
    const size_t equals = line.find('=');
    if (equals == line.npos || Trim(line).starts_with("//")) continue;
    const std::string key = Trim(std::string_view(line).substr(0, equals));
    const std::string value = Trim(std::string_view(line).substr(equals + 1));
    // An entry without a value is left out, so that lookups use the default instead of showing
    // nothing. When a key comes twice, the later line wins.
    if (!key.empty() && !value.empty()) entries[key] = KeepSigns(Replace(value, "\\n", "\n"));
  }
  return entries;
}

static std::optional<LanguageTable> ReadTable(std::string_view name) {
  const std::vector<std::string> files = Shelves::Texts(name);
  if (files.empty()) return std::nullopt;
  LanguageTable table{std::string(name)};
  // The added line break keeps the last line of one file from running into the first of the next.
  // A file that yields no bytes counts as empty.
  for (const std::string& file : files) table.text += Resources::Bytes(file).value_or("") + "\n";
  return table;
}

std::vector<std::string> Localization::GetLanguageNames() {
  return mInstance ? mInstance->languages : std::vector<std::string>{"en"};
}

std::optional<LanguageTable> Localization::FindLanguageAsset(std::string_view name) const {
  const bool offered = std::find(languages.begin(), languages.end(), name) != languages.end();
  return offered ? ReadTable(name) : std::nullopt;
}

void Localization::SetCurrentLanguage(std::string_view name) {
  if (name == mLanguage) return;
  startingLanguage = name;
  if (const auto table = ReadTable(name)) return Load(*table);
  // With no table, lookups fall back to their defaults, and the stored choice goes, so that the
  // next start does not ask for it again.
  mDictionary.clear();
  Prefs::DeleteKey(kStoredLanguage);
}

std::string Localization::GetForLanguage(std::string_view language, std::string_view key,
                                         std::string_view defaultValue, bool singular) {
  if (const auto table = FindLanguageAsset(language)) Load(*table);
  return Get(key, defaultValue, singular);
}

void Localization::Load(const LanguageTable& table) {
  mLanguage = table.name;
  mDictionary = Parse(table.text);
  Prefs::SetString(kStoredLanguage, mLanguage);
  NotificationCenter::DefaultCenter()->PostNotification(this, ON_LOCALIZE);
}

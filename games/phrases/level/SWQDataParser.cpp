/*
 * Loads tab-separated phrase lists, picks a phrase by the player's level and keeps the level in
 * play under a key for its language. A change of language goes through OnLocalize and Load to a
 * new standardLevelList; SetupLevel then resumes a saved level or makes one from that list. Two
 * languages are held apart: currentLevelListLanguage belongs to the list, levelLanguage_ to the
 * level that was set up last. They can differ after a change, and saves follow the second.
 */
#include "games/phrases/level/SWQDataParser.h"

#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/GameInPlay.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "games/phrases/level/ChapterGift.h"
#include "games/phrases/level/SWQEcon.h"
#include "platform/DeviceProperties.h"

DESCRIBE(SWQDataParser, Component) {
  Function(Localization::ON_LOCALIZE, &SWQDataParser::OnLocalize);
}
static const GameManager<SWQDataParser> dataParserManager(kPhrases, "SWQDataParser", 5);

static constexpr std::string_view kLists = "Levels/Standard/SWQLevels";
static constexpr std::string_view kOffsetKey = "swq_initial_lvl_offset", kQuizOffsetKey = "qlo";

static std::string Language() {
  return Localization::instance() ? Localization::instance()->currentLanguage() : "en";
}

void SWQDataParser::InitKestrelSingleton() {
  NotificationCenter::DefaultCenter()->AddObserver(this, Localization::ON_LOCALIZE);
  Load(Language());
}

// ---- languages ----

void SWQDataParser::OnLocalize() {
  // Only the front is compared, so a list marked "es-419" still serves "es" and is not loaded
  // again.
  if (!currentLevelListLanguage.starts_with(MetaGame().GetCurrentLanguage()))
    Load(GetFormattedLangaugeAndLocale());
}

void SWQDataParser::Load(std::string locale) {
  // The language must be stored first, because LoadStandardLevelData reads it to find the list.
  currentLevelListLanguage = std::move(locale);
  standardLevelList = LoadStandardLevelData();
}

std::string SWQDataParser::GetFormattedLangaugeAndLocale() const {
  // The debug panel's choice goes ahead of the device and is not checked against the supported
  // locales.
  if (!QAHACK_currentHackedLocale.empty()) return QAHACK_currentHackedLocale;
  const std::vector<std::string> device = Split(DeviceProperties::LocaleFromDevice(), "-");
  // The language comes from the app and only the region from the device: "es" on a device set to
  // "en-MX" gives "es-mx". That is not supported, so the loop below turns it into "es-419".
  const std::string locale =
      ToLower(Format("{0}-{1}", Language(), device.size() > 1 ? device[1] : "US"));
  // The enumerators are written with underscores, so "de-de" has to become "de_de" before it can
  // match.
  if (SupportedLocales known; FromText(Replace(locale, "-", "_"), known)) return locale;

  Log::Info(Format("{0} Not A Supported Language/Locale!", locale));
  for (const char* const usual : {"de-de", "fr-fr", "es-419"})
    if (locale.starts_with(ParseLanguageFromLocale(usual))) return usual;
  return "en-us";
}

std::string SWQDataParser::ParseLanguageFromLocale(std::string_view currentLocale) {
  // Without a hyphen find returns npos and the whole text is kept: "es-419" gives "es", and "en"
  // stays "en".
  return std::string(currentLocale.substr(0, currentLocale.find('-')));
}

// ---- lists ----

std::string SWQDataParser::PathToGameResources() {
  return Concat("game/", ZareRir::GamePathName(), "/");
}

std::optional<std::string> SWQDataParser::LoadAssetFromFolder(std::string_view path) {
  return Resources::Text(path);
}

std::vector<std::string> SWQDataParser::LoadAssetsFromFolder(std::string_view path) {
  std::vector<std::string> texts;
  for (const std::string& file : Resources::ListBelow(path, ".txt"))
    texts.push_back(LoadAssetFromFolder(file).value_or(""));
  return texts;
}

SWQDataParser::List SWQDataParser::ParseRawText(std::string_view levelData) {
  List list;
  // Either kind of line end splits the text. Empty lines that this leaves have too few fields and
  // are skipped below.
  const std::vector<std::string> lines = Split(Replace(levelData, "\r", "\n"), "\n");
  for (size_t line = 1; line < lines.size(); ++line) {  // the first is a header
    const std::vector<std::string> fields = Split(lines[line], "\t");
    if (fields.size() < 4 || Trim(fields[3]).empty()) continue;
    // The file has the clue before the phrase, the struct the phrase before the clue, hence field
    // 3 ahead of field 2.
    list.push_back({fields[0], Json(fields[1]).Int(), ToUpper(fields[3]), ToUpper(fields[2])});
  }
  return list;
}

SWQDataParser::List SWQDataParser::LoadStandardLevelData() const {
  return ListOf(ParseLanguageFromLocale(currentLevelListLanguage));
}

SWQDataParser::List SWQDataParser::ListOf(const std::string& language) {
  for (const std::string& code : {language, {"en"}}) {
    const std::string path = Format("{0}{1}_{2}", PathToGameResources(), kLists, code);
    Log::Info(Format("will load SWQ Level Data from: {0}", path));
    // A missing file and a file without a usable row both count as no list, and the next language
    // is tried.
    if (List list = ParseRawText(LoadAssetFromFolder(path).value_or("")); !list.empty())
      return list;
  }
  return {};
}

SWQDataParser::List SWQDataParser::LoadQOTDLevelData() {
  return ParseRawText(
      LoadAssetFromFolder(Concat(PathToGameResources(), kLists, "QOTD")).value_or(""));
}

// ---- which phrase ----

int SWQDataParser::InitialLevelOffset() {
  return Prefs::GetInt(kOffsetKey);
}

void SWQDataParser::SetInitialLevelOffset(int offset) {
  Prefs::SetInt(kOffsetKey, offset);
}

int SWQDataParser::QuizLevelOffest() {
  return CKeystash::GetInt(kQuizOffsetKey);
}

void SWQDataParser::SetQuizLevelOffest(int offset) {
  CKeystash::SetInt(kQuizOffsetKey, offset);
}

const SWQLevelObject& SWQDataParser::GetLevelObject(int& index) const {
  // The sum is made in 64 bits, so a large offset cannot overflow it. At level 12 with offset 3
  // and 10 phrases, the place is 14 and the index 4: the list starts again at its end. A negative
  // place becomes 0.
  const int64_t place = int64_t{MetaGame().PlayerLevel()} + InitialLevelOffset() - 1;
  index = static_cast<int>(std::max<int64_t>(place, 0) % std::ssize(standardLevelList));
  return GetSpecificLevelObject(index);
}

const SWQLevelObject& SWQDataParser::GetSpecificLevelObject(int index) const {
  // An index outside the list throws std::out_of_range.
  return standardLevelList.at(index);
}

// ---- the saved level ----

static std::string KeyOf(std::string_view language) {
  return Concat("SWQGPS", language);
}

// Without the locale, which is not known after the next start.
std::string SWQDataParser::PERSISTANT_LEVEL_DATA_KEY() {
  return KeyOf(Instance() ? ParseLanguageFromLocale(Instance()->currentLevelListLanguage) : "en");
}

static GameInPlay Kept(std::string_view key) {
  return GameInPlay(key, GameInPlay::In::kAnyLanguage, GameInPlay::Form::kEnciphered);
}

// Its chest may have been opened on another device, or given in the lobby. After that it waits only
// for the gift.
static bool IsOver(const std::string& key, const SWQGameplayState& state) {
  const auto chestWaits = [&] { return Winnings::Find(Concat(SWQDataParser::kChestOf, key)); };
  return state.wonCoins &&
         !(state.hasCollectedChest ? ChapterGift::Due() : chestWaits().has_value());
}

static bool ReadSaved(const std::string& key, SWQGameplayState& state) {
  // The state is filled even when the level then turns out to be over, so a caller must not use it
  // after false.
  return Kept(key).Resume([&](const Json& saved) {
    return SWQGameplayState::Deserialize(saved.Write(), state) && !IsOver(key, state);
  });
}

bool SWQDataParser::CanResumeGame() const {
  SWQGameplayState state;
  return ReadSaved(PERSISTANT_LEVEL_DATA_KEY(), state);
}

bool SWQDataParser::SetupLevel(SWQGameplayState& state) {
  // GetLevelObject takes a remainder by the size of the list, which must not be zero.
  if (standardLevelList.empty()) return false;
  // Set before anything is saved: UpdateSavedLevel takes its key from this, and would otherwise
  // write the new level over that of the previous language.
  levelLanguage_ = ParseLanguageFromLocale(currentLevelListLanguage);
  // A saved level must also be found in the present list. If its phrase is not there, a new level
  // takes its place.
  if (ReadSaved(KeyOf(levelLanguage_), state) && state.FindAgain(standardLevelList)) return true;

  int index = 0;
  const SWQLevelObject& level = GetLevelObject(index);
  state = SWQGameplayState::Of(level, index, SWQEcon::Get().DefaultTokens());
  UpdateSavedLevel(&state);
  return true;
}

bool SWQDataParser::ResumeAcrossLanguages(SWQGameplayState& state) const {
  // Equal keys mean that the list still has the level's language, so there is nothing to carry
  // over.
  if (levelLanguage_.empty() || KeyOf(levelLanguage_) == PERSISTANT_LEVEL_DATA_KEY()) return false;
  // By now standardLevelList holds the new language, so the list of the old one is loaded again
  // for the search.
  return ReadSaved(KeyOf(levelLanguage_), state) && state.FindAgain(ListOf(levelLanguage_));
}

void SWQDataParser::UpdateSavedLevel(const SWQGameplayState* state) const {
  if (state) return Kept(SetUpKey()).Keep(Json(state->Serialize()).Write());
  Kept(SetUpKey()).End();
}

std::string SWQDataParser::SetUpKey() const {
  // Until a level has been set up, the language of the present list decides.
  return levelLanguage_.empty() ? PERSISTANT_LEVEL_DATA_KEY() : KeyOf(levelLanguage_);
}

Paid SWQDataParser::Entry() const {
  return Paid(SetUpKey());
}

// ---- for the debug panel ----

std::string SWQDataParser::QAHACK_getCurrentCagetoryEconLocale() const {
  return currentLevelListLanguage.empty() ? "not set" : currentLevelListLanguage;
}

void SWQDataParser::QAHACK_setCurrentCategoryEcon(std::string_view formattedLanguageAndLocale) {
  // Set before the call to Load below, whose argument is worked out from it.
  QAHACK_currentHackedLocale = formattedLanguageAndLocale;
  Log::Info(Format("Attempting to Parse Category Econ For: {0}", formattedLanguageAndLocale));
  Load(GetFormattedLangaugeAndLocale());
}

#pragma once
// The phrases of the player's language, the choice of the next one, and the level that is saved.
// Each language has a saved level of its own.

#include "app/KestrelSingleton.h"
#include "app/due/Paid.h"
#include "engine/data/Names.h"
#include "games/phrases/level/SWQGameplayState.h"

class SWQDataParser : public KestrelSingleton<SWQDataParser> {
 public:
  using List = std::vector<SWQLevelObject>;
  enum class SupportedLocales { en_us, es_419, de_de, fr_fr };

  std::string currentLevelListLanguage;  // "es", or with its locale after a change: "es-419"
  List standardLevelList;

  // ---- lists; empty where there is none ----
  static std::string PathToGameResources();
  static std::optional<std::string> LoadAssetFromFolder(std::string_view path);
  // Nothing calls this yet.
  static std::vector<std::string> LoadAssetsFromFolder(std::string_view path);
  static List ParseRawText(std::string_view levelData);
  List LoadStandardLevelData() const;
  static List LoadQOTDLevelData();

  std::string GetFormattedLangaugeAndLocale() const;
  static std::string ParseLanguageFromLocale(std::string_view currentLocale);
  void OnLocalize();

  // ---- which phrase; the list must not be empty ----
  static int InitialLevelOffset();  // grows with each failure, so that another phrase comes
  static void SetInitialLevelOffset(int offset);
  static int QuizLevelOffest();                // Nothing calls this yet.
  static void SetQuizLevelOffest(int offset);  // Nothing calls this yet.
  const SWQLevelObject& GetLevelObject(int& index) const;
  const SWQLevelObject& GetSpecificLevelObject(int index) const;

  // ---- the saved level ----
  static std::string PERSISTANT_LEVEL_DATA_KEY();
  // A solved level waits for its chest, which is among the Winnings by this and its key.
  static constexpr std::string_view kChestOf = "chest of ";
  bool CanResumeGame() const;
  // The saved level, or a new one, which is saved at once. False when there are no phrases.
  bool SetupLevel(SWQGameplayState& state);
  // The level that was set up last, if it is still saved and the language has changed under it.
  bool ResumeAcrossLanguages(SWQGameplayState& state) const;
  // Of the level that was set up last, whatever the language is by now. None deletes it.
  void UpdateSavedLevel(const SWQGameplayState* state) const;
  std::string SetUpKey() const;  // where it is kept
  Paid Entry() const;            // to that level

  // ---- for the debug panel ----
  std::string QAHACK_currentHackedLocale;
  std::string QAHACK_getCurrentCagetoryEconLocale() const;
  void QAHACK_setCurrentCategoryEcon(std::string_view formattedLanguageAndLocale);

 private:
  void InitKestrelSingleton() override;
  void Load(std::string locale);
  static List ListOf(const std::string& language);  // in English where it has none

  std::string levelLanguage_;  // of the level that was set up last
};
ENUM_NAMES(SWQDataParser::SupportedLocales, en_us, es_419, de_de, fr_fr)

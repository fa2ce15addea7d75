#pragma once
// The question bank. It knows which subcategories the player's language has and which of them are
// open, loads their questions, rolls the offer of three before a quiz, and owns the saved progress.

#include "app/KestrelSingleton.h"
#include "games/trivia/bank/QZRPlayerPersistenceManager.h"
#include "games/trivia/bank/QZRSubCategoryDictionary.h"
#include "games/trivia/econ/QZREcon.h"

#include <array>

class QZRDataParser : public KestrelSingleton<QZRDataParser> {
 public:
  using Names = std::vector<std::string>;

  static constexpr std::string_view currentPlatform = "android";
  static constexpr std::string_view kQotd = "QOTD";
  static constexpr std::string_view kSpecialCategories = "SpecialCategories";
  static constexpr std::array<std::string_view, 5> categoryNames = {
      "General", "Entertainment", "Sports", kQotd, kSpecialCategories};
  static constexpr std::array excludedCateogries = {kQotd, kSpecialCategories};  // never offered
  enum class SupportedLocales { en_us, en_ca, en_gb, en_in, en_ph, en_au, es_419 };
  enum QZRDataIndexing : size_t {
    questionID,
    subCategory,
    difficulty,
    question,
    incorrect1,
    incorrect2,
    incorrect3,
    correct,
    tidbit
  };

  std::unique_ptr<QZRPlayerPersistenceManager> playerPersistance;
  static QZRPlayerPersistenceManager& Progress() { return *Instance()->playerPersistance; }

  // ---- what there is ----
  static std::string ContentFolder();
  std::string GetFormattedLangaugeAndLocale() const;  // "en-us"
  const QZRCategoryLists& getAllSubCategories();
  bool HasSubCategory(std::string_view cat);
  const QZRCategoryLists& getAvailableSubCategories();  // open and not used up
  bool ForceUpdateSubCategories = false;                // set it when one is used up
  const QZREcon::UnlockLevels& CategoryUnlockLevels();
  std::optional<int> UnlockLevelOf(std::string_view cat);
  bool IsValidSubCategory(std::string_view cat);
  void UnlockCategoryEarly(const std::string& euCat);

  // ---- questions ----
  // None, with an error, when there is no such file. The primary is looked up when not given.
  std::shared_ptr<QZRSubCategoryData> LoadSubCategoryData(std::string_view subcategory,
                                                          std::string_view primaryCategory = {});
  std::optional<QuestionData> GetQuestionFromID(std::string_view category,
                                                std::string_view subcategory, std::string_view id);
  SpriteRef GetQuestionImageFromID(std::string_view subcategory, std::string_view id) const;

  // ---- the next quiz ----
  // Three names, saved as the offer; none when no three are left. A reroll names the offer that it
  // replaces.
  std::optional<Names> GetNewCategories(const Names* currentlySelectedCategories = nullptr);
  bool CanOffer();                           // three are left
  void StartOver();                          // all that is retired comes back; its rank stays
  static constexpr int kLastEvenLevel = 10;  // up to here all primaries are equally likely
  ChestType GetChestType() const;
  int GetQuizLength() const;
  const QZREcon::DifficultyOrders& getQuizDifficultyOrders() const;
  // Nothing calls this yet.
  int ftuxLevelLimit() const { return QZREcon::Get().veryEasyLevelLimit; }

  // ---- who came by an ad about music is offered it first ----
  std::string GetAdjustCampaign() const;
  std::string GetAdjustAdGroup() const;
  std::string TranslateAdjustCampaignToCategory(std::string_view campaign) const;

  // ---- for the debug panel ----
  static std::string& hackedAdjustCampaign;
  std::array<std::string, 3> HackCategories;  // a forced offer
  void QAHACK_setCurrentCategoryEcon(std::string_view code);
  std::string QAHACK_getCurrentCagetoryEconLocale() const;

  void OnLocalize();

 private:
  void InitKestrelSingleton() override;
  void ReadCategoryEcon(const std::string& code);
  bool IsAvailable(const std::string& cat);
  std::optional<QZRCategoryLists> FilterForAvailableCats(bool reroll);
  static Names RollSelectedCateogries(QZRCategoryLists lists);
  void OfferCampaignCategory(Names& offer);

  std::optional<QZRSubCategoryDictionary> currentCategories;
  QZRCategoryLists cachedSubCategories;
  int lastUpdatedSubCategoryLevel = -1;
  std::optional<QZREcon::QZRCategoryEcon> currentCategoryEcon;
  std::string QAHACK_currentHackedLocale;
  std::shared_ptr<QZRSubCategoryData> lastRetrievedSubCatData;
  mutable std::string unsupported_;  // the log has been told of this code
};
ENUM_NAMES(QZRDataParser::SupportedLocales, en_us, en_ca, en_gb, en_in, en_ph, en_au, es_419)

#pragma once
// What shared code asks of the phrase game: which features it has, its currencies and its store.

#include "features/quizmeta/QuizMetaGameBehavior.h"

class SWQMetaGameBehavior : public QuizMetaGameBehavior {
 public:
  static bool& hasShownBenefitsWindowThisSession;
  int timesShownThisSession() const;         // Nothing calls this yet.
  void SetTimesShownThisSession(int times);  // Nothing calls this yet.

  // ---- scenes and windows ----
  void OnClickHome() override;
  bool ArePopupsAllowedForSceneType(SceneType scene) const override;
  void ShowAdditionalSceneChangePopups(SceneType scene) override;

  // ---- which features it has ----
  bool supportsSubscriptions() const override { return false; }
  bool alwaysForceReviewTracking() const override { return true; }
  // Whoever can't pay for a level has his daily bonus from the first one on: it pays for one.
  bool IsDailyBonusAvailable() const override;

  // ---- clubs ----
  bool leaguesContributeCostCoins() const override { return false; }
  bool leaguesMultiplierCostCoins() const override { return false; }
  std::string LeaguesBenefitsDescription() const override;
  std::vector<std::pair<std::string, std::string>> LeagueHints() const override;

  // ---- money and store ----
  Decimal PlayerInitialCoins() const override;
  int PlayerInitialGems() const override;
  int RewardedVideoGemReward() const override;
  std::shared_ptr<PackageDefinitions> getDefinitions() const override;
  bool ListsCreditPackAt(float salePrice) const override;
  void DoStoreCloseVideoLogic(bool purchased, CurrencyType outOf) override;
  bool canShowGoldenTicketStoreItem() const override { return false; }
  bool CanAccessLimitedTimeBundles() const override { return false; }

  // ---- texts and tracking ----
  std::vector<std::string> GetSupportedLanguageNames() const override {
    return {"en", "es", "de", "fr"};
  }
  std::string GetLevelForTracking() const override;
  bool AdoptNewCurrencySourcePropKey() const override { return true; }
  void AppendUserProperties(std::string_view eventName, Json& properties) const override;
  void AppendPurchaseTracking(Json& tracking, const Json& pm) const override;
};

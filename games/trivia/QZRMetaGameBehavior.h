#pragma once
// What shared code asks of the trivia game: which features it has, its currencies and its store.

#include "features/quizmeta/QuizMetaGameBehavior.h"

class QZRMetaGameBehavior : public QuizMetaGameBehavior {
 public:
  // ---- scenes and windows ----
  void OnClickHome() override;
  void OnLevelAwarded() override {}
  // In the game scene they come only with the offer of categories, which asks for them.
  bool ArePopupsAllowedForSceneType(SceneType scene) const override {
    return scene == SceneType::Lobby;
  }
  bool CanShowUnPauseInterstitial() const override;
  void ShowDailyBonusPopup() override;
  void ShowGameSpecificPopup() override;
  float WindowManagerBackgroundAlpha() const override { return 0.6f; }

  // ---- which features it has ----
  bool supportsTournaments() const override { return true; }
  bool supportsBonusRewards() const override { return true; }
  bool canShowGameSceneEventUpdates() const override;

  // ---- clubs ----
  std::vector<std::pair<std::string, std::string>> LeagueHints() const override;

  // ---- money and store ----
  Decimal PlayerInitialCoins() const override;
  int PlayerInitialGems() const override;
  int RewardedVideoGemReward() const override;
  std::shared_ptr<PackageDefinitions> getDefinitions() const override;
  bool ListsCreditPackAt(float salePrice) const override;
  void DoStoreCloseVideoLogic(bool purchased, CurrencyType outOf) override;
  bool canShowGoldenTicketStoreItem() const override;
  bool CanAccessLimitedTimeBundles() const override { return true; }
  bool ShouldShowLTBPopup(int levelSincePopup, int Interval) const override;  // counts each yes

  // ---- texts ----
  std::vector<std::string> GetSupportedLanguageNames() const override { return {"en", "es"}; }

  // ---- tracking ----
  std::string GetLevelForTracking() const override { return ToText(PlayerLevel()); }
  void AppendUserProperties(std::string_view eventName, Json& properties) const override;
  void AppendPurchaseTracking(Json& tracking, const Json& pm) const override;

 private:
  void AskToAbandonChallenge();
};

#pragma once
// What shared code asks of the trivia game: which features it has, its currencies and its store.

#include "app/behavior/MetaGameBehavior.h"

class QZRMetaGameBehavior : public MetaGameBehavior {
 public:
  // ---- scenes and windows ----
  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }
  void OnClickHome() override;
  void OnLevelAwarded() override {}
  // In the game scene they come only with the offer of categories, which asks for them.
  bool ArePopupsAllowedForSceneType(SceneType scene) const override {
    return scene == SceneType::Lobby;
  }
  bool AdsAllowedByScene() const override { return getActiveSceneType() == SceneType::Game; }
  bool CanShowUnPauseInterstitial() const override;
  SceneObject* OpenPauseMenu() override { return OpenFeatureMenu(); }
  void ShowDailyBonusPopup() override;
  void ShowGameSpecificPopup() override;
  float WindowManagerBackgroundAlpha() const override { return 0.6f; }

  // ---- which features it has ----
  bool supportsEvents() const override { return true; }
  bool supportsLocalization() const override { return true; }
  bool supportsTournaments() const override { return true; }
  bool supportsBonusRewards() const override { return true; }
  bool supportsAdaptiveRewardedVideoReward() const override { return false; }
  bool supportsMiniSettingsPopupSoundButtons() const override { return false; }
  bool supportsGOTDPopup() const override { return false; }
  bool supportsEmailCollectPopup() const override { return false; }
  bool supportsRecommendPopup() const override { return false; }
  bool supportsChallenges() const override { return false; }
  bool supportsRecaptureNotifications() const override { return false; }
  bool supportsWordIQ() const override { return false; }
  bool supportsFBShare() const override { return false; }
  bool canShowGameSceneEventUpdates() const override;
  bool GemsUnlocked() const override { return true; }

  // ---- clubs ----
  bool leaguesRewardsCoins() const override { return false; }
  bool playMusicInLeaugues() const override { return false; }
  bool supportsLeaguesUnlockingAnimation() const override { return true; }
  bool supportsLeaguesLowPointJoinLock() const override { return true; }
  bool CanShowLeaguesJoinLeagueButton(std::string_view club) const override;
  SceneObject* OnLeaguesEntryButtonClicked() override;
  std::vector<std::pair<std::string, std::string>> LeagueHints() const override;

  // ---- money and store ----
  Decimal PlayerInitialCoins() const override;
  int PlayerInitialGems() const override;
  int RewardedVideoGemReward() const override;
  std::shared_ptr<PackageDefinitions> getDefinitions() const override;
  bool ListsCreditPackAt(float salePrice) const override;
  void DoStoreCloseVideoLogic(bool purchased, bool ooc) override;
  Json FilterSubscriptionDictionary(const Json& package) const override;
  bool supportsSilverTicketDisplay() const override { return false; }
  bool canShowGoldenTicketStoreItem() const override;
  bool subscriptionGrantsGems() const override { return true; }
  bool PiggyBankUsesGems() const override { return true; }
  bool CanAccessLimitedTimeBundles() const override { return true; }
  bool LTB_V2() const override { return false; }
  bool ShouldShowLTBPopup(int levelSincePopup, int Interval) const override;  // counts each yes
  void SetToCreditsStatViewPos(SceneObject* view) const override;
  void SetToGemsStatViewPos(SceneObject* view) const override;
  void SetToGoldenStatViewPos(SceneObject* view) const override;

  // ---- texts ----
  std::vector<std::string> GetSupportedLanguageNames() const override { return {"en", "es"}; }
  std::string GetGoldenAppleNameForGame() const override { return "Stars"; }
  std::string GetSpecialCurrencyLocalizationKey() const override { return "stars_meta"; }
  std::string GetUrlSharePrefix() const override { return "https://{0}/"; }
  std::string NotifImgUrlDailyBonus() const override;
  std::string NotifImgUrlPostAd() const override { return NotifImgUrlDailyBonus(); }

  // ---- tracking ----
  void AppendUserProperties(std::string_view eventName, Json& properties) const override;
  void AppendPurchaseTracking(Json& tracking, const Json& pm) const override;

 private:
  void AskToAbandonChallenge();
};

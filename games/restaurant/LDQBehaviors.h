/*
 * Declares the three behaviors through which the shared frame reaches this game: one for scenes,
 * features and money, one for play, one for debugging. Answers that are fixed for the game stand
 * inline, and those that need more work are in the source file. Going home and
 * WildWeekedOnContinue both use LoadScene, which keeps LastSceneType up to date. The debug reset
 * takes the player's starting stars from the first behavior.
 */
#pragma once
// What the shared frame asks of the slot restaurant game: its scenes, which features it has, what
// tracking hears, and its part in the debug pages. The slot screen is its lobby, too.

#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"

namespace Larderlux {

class LDQMetaGameBehavior : public MetaGameBehavior {
 public:
  // The cast is to a reference, so it throws std::bad_cast if the running game's behavior is of
  // another class.
  static LDQMetaGameBehavior& Get() { return dynamic_cast<LDQMetaGameBehavior&>(MetaGame()); }

  // Where the last load was asked from. Whoever loads a scene in another way sets it.
  SceneType LastSceneType = SceneType::Bootstrap;

  // The two lookups are not exact opposites: Lobby and Game lead to the same name, which can give
  // back one type only.
  std::string GetSceneNameFromSceneType(SceneType type) const override;
  SceneType GetSceneTypeFromSceneName(std::string_view name) const override;
  SceneType getActiveSceneType() const override { return TypeOfActiveSceneByName(); }
  void LoadScene(SceneType scene, bool immediate) override;
  void OnClickHome() override;
  void WildWeekedOnContinue() override { LoadScene(SceneType::Game, false); }
  bool AdsAllowedByScene() const override;
  SceneObject* OpenPauseMenu() override { return OpenFeatureMenu(); }

  int HighestAvailableUniqueStructureLevel() const override;
  bool IsDailyBonusAvailable() const override;
  bool IsDailyBonusFtuxAvailable() const override { return false; }
  bool GemsUnlocked() const override { return false; }
  bool supportsEvents() const override { return true; }
  bool supportsSpins() const override { return true; }
  bool supportsChallenges() const override { return false; }
  bool supportsSubscriptions() const override { return false; }
  bool supportsFBShare() const override { return false; }

  Decimal PlayerInitialCoins() const override { return 75'000; }
  // ResetPlayer sets the stars to this amount as well.
  int PlayerInitialGoldenCurrency() const override { return 0; }
  // The span points to static storage and may be kept.
  std::span<const std::string_view> BuildsWith() const override;
  // A larger number means more built. The save is read as JSON, so it need not be that of the
  // current player.
  int BuiltIn(const Json& save) const override;
  std::shared_ptr<PackageDefinitions> getDefinitions() const override;
  bool ListsCreditPackAt(float salePrice) const override;
  bool canShowGoldenTicketStoreItem() const override { return false; }
  // Deliberately empty: closing the store sets off no video here.
  void DoStoreCloseVideoLogic(bool, CurrencyType) override {}

  std::string GetSpecialCurrencyLocalizationKey() const override { return "stars_meta"; }
  std::string GetTitleFormat() const override;
  std::string GetCoinStoreBannerText() const override;
  std::string GetDailyBonusNotificationTitle() const override { return "Larder Lux"; }
  std::string GetDailyBonusNotificationMessage() const override {
    return "We sent you your daily bonus. Open it NOW!";
  }
  // The placeholder takes the host, so the result is a prefix to which the caller adds the query.
  std::string GetUrlSharePrefix() const override { return "https://{0}/word/invite?"; }

  bool AdoptNewCurrencySourcePropKey() const override { return true; }
  void AppendUserProperties(std::string_view eventName, Json& properties) const override;
};

// Tells the frame whether play is busy, so that whatever must not interrupt a spin or a building
// step can wait for a pause.
class LDQGameplayBehavior : public GameplayBehavior {
 public:
  bool SupportAdvancedPlayerPopup() const override { return false; }
  bool IsMoveUnderWay() const override;
  std::string StoreBonusAmountText(const Decimal& bonus) const override;
};

// Debug actions for this game. They work on the live player and screens, and ResetPlayer reaches
// the server's profile too.
class LDQHackBehavior : public HackBehavior {
 public:
  void Hack_CompleteLevelBehavior() override;
  // A chapter is no unit of its own here, so completing one completes the current restaurant.
  void Hack_CompleteChapterBehavior() override { Hack_CompleteLevelBehavior(); }
  void Hack_RestartLevel() override;
  void Hack_OnLevelChanged() override;
  void ResetPlayer() override;
  std::string_view GetGameSpecificDebugOptions() const override { return "DebugOptions_Larderlux"; }
  // The text is added to what the caller has already gathered, not put in its place.
  void AppendGameLevelInfo(std::string& text) const override {
    text += "MainController not present.";
  }
};

}  // namespace Larderlux

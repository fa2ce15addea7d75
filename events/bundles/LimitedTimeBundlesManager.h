#pragma once
// Limited-time bundles: coins with extras, sold only in the time frames of a schedule and only so
// often in each. The dice bundle follows the board event instead. They stand at the top of the
// store, in the lobby's place for offers, and in a popup that comes every few levels.
//
// What is static here needs no manager: knobs and paid purchases may come before it.

#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "economy/purchases/PurchaseModel.h"
#include "engine/scene/World.h"
#include "events/bundles/LimitedTimeBundlesStatus.h"
#include "events/bundles/LimitedTimeframe.h"

#include <map>
#include <optional>
#include <vector>

class LimitedTimeBundlesPackDisplayManager;

class LimitedTimeBundlesManager : public KestrelSingleton<LimitedTimeBundlesManager> {
 public:
  using Letters = std::vector<std::string>;
  using Texts = std::map<std::string_view, std::string_view>;  // by bundle id
  using Timeframes = std::vector<LimitedTimeframe>;

  static constexpr std::string_view DICE_BUNDLE = "id_bundles6";
  static std::string_view MEDIUM();
  // Keys of a definition.
  static constexpr std::string_view CAP = "sb_pc", DISPLAY_EXTRA = "xtra";
  static constexpr std::string_view kRarities[] = {"COMMON", "UNCOMMON", "RARE", "SUPER"};

  // Levels between two popups, by the first version's rules; 0: as many as the game says.
  static inline int& Interval = PerWorld(0);
  Ref<LimitedTimeBundlesPackDisplayManager> CurrentPackDisplay;  // the one built last

  // ---- the bundles; each Json is an object of definitions by id, in the order of their cards ----
  static Json GetAllBundles();
  static std::vector<std::string> BundlePackagesKeys();
  static Json GetAvailableBundles();
  static bool HaveBundlesToShow();
  static int GetHighestExtraDisplay();  // percent
  static const Texts BundleLocKeys, BundleTitles;
  static std::string TitleOf(std::string_view bundleId);
  // Without what nothing in this game could give.
  static PurchaseModel PurchaseOf(const Json& definition);
  static PurchaseModel ValueOf(const Json& definition);  // what it is compared with

  // ---- their time ----
  static bool DigestBundleKnobs(const Json& knobs);
  static bool DigestBundleKnobsV2(const Json& knobs);
  static std::optional<LimitedTimeframe> GetValidLimitedTimeframe(const Timeframes& frames);
  static std::optional<LimitedTimeframe> GetCurrentLimitedTimeframe();
  static DateTime GetCurrentOfferEndTime();  // local; now, outside all frames

  // ---- purchases in the current frame ----
  static Json GetCurrentBundlePurchaseCounts();  // by id; null without any
  static int GetCurrentCountOfBundlePurchase(std::string_view bundleId);
  static void AddBundlePurchaseCountForTimeFrame(std::string_view bundleId);

  // ---- letters for the alphabet; drawing gives none of them ----
  // rarity and count
  static inline Lasting<Question<Letters, std::string_view, int>> RollLettersForRarity{
      "LimitedTimeBundles.RollLettersForRarity"};
  // what it writes is saved with the goods
  static inline Lasting<Steps<const Letters&>> LettersBought;
  static std::optional<Letters> RollLetters(std::string_view bundleId);

  // ---- the popup ----
  static bool PopupUnlocked();
  bool ShouldShowBundlesPopup();
  void OnLevelComplete();  // games without the word board call it themselves
  LimitedTimeBundlesStatus& Status();

 private:
  void InitKestrelSingleton() override;
  void OnStoreCreatePackItems();
  void OnStoreRefreshDisplay();
  void OnPurchaseCompleted(const PurchaseModel& purchase);

  std::optional<LimitedTimeBundlesStatus> status;
};

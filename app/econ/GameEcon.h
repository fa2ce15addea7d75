#pragma once
// The running game's economy: what things cost and earn, and from which level on features show.
// Reached through App::getGameEcon(). Values start from EconConfig and follow the server's knobs,
// so read them when you need them. Levels are player levels; -1 switches a feature off.
//
// Here stands what several floors read, or what a game changes for itself. The knobs of a single
// feature live in its own folder, see FeatureEcon.h.

#include "app/econ/EconConfig.h"
#include "app/econ/Knobs.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "engine/data/Lasting.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

template <class... Args>
class Steps;

// A level of the programme that thanks for purchases.
struct BonusRewardsContainer {
  int level;
  int pointReq;  // from the level before
  int bonusGoldenCurrencyEarnedPercent;
  int bonusGemsEarnedPercent;
  int bonusCoinsEarnedPercent;
};

struct ReturnGameGiftReward {
  int tier = 1;  // rises with the time away
  Decimal coins;
  Decimal spins;
};

class GameEcon {
 private:
  const std::shared_ptr<EconConfig> config_;  // first: the values below start from it

 public:
  GameEcon();
  virtual ~GameEcon() = default;

  // The shared gates of all features: from that level on, or up to it.
  static bool IsEnabledAndLevelMet(int playerLevel, int knobValue);
  static bool IsEnabledAndLevelNotExeeded(int playerLevel, int knobValue);

  // ---- knobs ----
  // At the start and after every answer of the server.
  virtual void ReadFromKnobs();
  // What follows the group "word_gameplay". A game joins the rows of its own economy behind these.
  virtual KnobTable Knobs();
  // for what shows such a value; features follow them by FeatureKnobs
  static inline Lasting<Steps<>> KnobsRead;
  const Json& GetGameplayKnobs() const { return knobsConfigjs; }
  Json knobsConfigjs;       // the group "word_gameplay" as last read
  Json otherKnobsConfigjs;  // the group "gameplay"

  // ---- formats ----
  static bool CountsInCents();  // the running game, and then it has none of the knobs here
  std::string numberFormatInt = config_->NumberFormat;
  std::string numberFormatDecimal = config_->NumberFormatDecimal;
  const std::string& titleFormat();  // of window titles, such as "•{0}•"

  // ---- a new player ----
  Decimal InitialPlayerCoins = config_->DefaultPlayerCoins;
  int InitialPlayerGems = 14;
  int InitialPlayerGoldenCurrency = 0;

  // ---- hints ----
  Decimal HintCost = config_->HintCost;
  Decimal HintPickerCost = config_->HintPickerCost;
  Decimal HintMEGACost = config_->MegaHintCost;
  int hintDiscountSizePercent = config_->DiscountSizePercent;  // what is left to pay
  Decimal hintDiscountAmount() const { return Decimal(hintDiscountSizePercent) / 100; }
  // Nothing calls these yet.
  Decimal HintCostDiscounted() const { return hintDiscountAmount() * HintCost; }
  Decimal HintPickerCostDiscounted() const { return hintDiscountAmount() * HintPickerCost; }
  Decimal HintMEGACostDiscounted() const { return hintDiscountAmount() * HintMEGACost; }

  int difficultySettingHintDiscount = 10;
  // V2: in games with the newer tutorial.
  int hintTutorialLevel = config_->HintTutorialLevel;
  int hintTutorialLevelV2 = config_->HintTutorialLevelV2;
  int hintPickerTutorialLevel = config_->PickerHintTutorialLevel;
  int hintPickerTutorialLevelV2 = config_->PickerHintTutorialLevelV2;
  int hintMEGATutorialLevel = config_->MegaHintTutorialLevel;
  int hintPickerUnlockLevel = 34;
  int hintPickerUnlockLevelV2 = 20;

  // Hints without coins: for a video, to try them out, for who struggles, for a full meter.
  int freeHintPopupLevel = config_->VideoAdPlayerLevel;
  int freeHintPostDailyBonus = config_->FreeHintDailyBonusLevel;
  int freeHintFinalLevel = -1;

  // ---- extra words: coins for every so many of them ----
  int InitialExtraWordsReq = config_->InitalExtraWordsReq;
  int ExtraWordsIncrement = config_->ExtraWordsReqInc;
  int ExtraWordsMaxReq = config_->MaxExtraWordsReq;
  Decimal ExtraWordsReward = config_->RewardCoins;
  int ExtraWordsTarget() const;  // how many the player needs next

  // ---- levels that ask for some of their extra words ----
  int extraReqBeginningChapter = 10;
  int extraReqDefaultLevelsPerChapter = 1;
  int extraReqIncrement = config_->ExtraReqIncrement;  // more such levels in each chapter
  int extraReqMaxLevelsPerChapter = config_->MaxExtraReqLevelsPerChapter;
  int ExtraReqLevels() const;  // in the player's chapter
  // The hints allowed in a chapter: for players with no purchase, with one, with more.
  int extraReqHintsPerCh_BuyNone = config_->HintsPerChapterNonBuyer;
  int extraReqHintsPerCh_BuyFirst = config_->HintsPerChapterOneTimeBuyer;
  int extraReqHintsPerCh_BuyRepeat = config_->HintsPerChapterRepeatBuyer;
  int extraReqQuantityPerLevel = config_->ExtraRequiredQuantityPerLevel;
  // One word more in so many levels after a purchase, from that level on.
  int extraReqPostPurchaseLvl = config_->ExtraRequiredPostPurchaseLevel;
  int extraReqPostPurchaseMin = 2;
  int extraReqPostPurchaseMax = 6;

  // ---- rewards ----
  Decimal wordCoinBonus = config_->WordCoinBonus;  // for a starred word
  float ChapterClearedRewardMulitplier = 1;        // while the event runs: the value below
  float extraChapterEventMultiplier = 2;
  Decimal ratingReward = config_->RateBonus;
  Decimal fbConnectBonus = config_->FacebookConnectBonus;
  Decimal emailCollectReward = config_->IncentivizedEmailPrompt;
  int emailCollectTimeoutDays = config_->EmailPromptFrequency;
  int emailCollectPopupLevel = config_->EmailPromptUnlockLevel;

  // ---- daily bonus and other gifts ----
  int dailyBonusHours = config_->TimerHours;
  std::map<int, DailyBonusTier>& dailyBonusTiers = config_->DailyBonusCoinRewardTiers;
  std::vector<int> dailyBonusVideoRewards = config_->DailyBonusVideoRewards;
  int dbFtuxLevel = 6;  // the first one
  int dbFtuxCr = 50;
  int subscriptionPromoPostDailyBonusLevel = -1;
  GiftTable<GiftRewardTypeChance>& GiftRewardTypeChances() {
    return config_->GiftRewardTypeChances;
  }
  GiftTable<GiftRewardTier>& GiftRewardCoinRewardTiers() {
    return config_->GiftRewardCoinRewardTiers;
  }
  GiftTable<GiftRewardAmountChance>& GiftRewardCoinAmountChances() {
    return config_->GiftRewardCoinAmountChances;
  }
  GiftTable<GiftRewardAmountChance>& GiftRewardFoodAmountChances() {
    return config_->GiftRewardFoodAmountChances;
  }
  GiftTable<GiftRewardAmountChance>& GiftRewardDiceRollAmountChances() {
    return config_->GiftRewardDiceRollAmountChances;
  }
  GiftTable<GiftRewardAmountChance>& GiftRewardGoldenCurrencyAmountChances() {
    return config_->GiftRewardGoldenCurrencyAmountChances;
  }
  virtual float MiniReturnGameGiftOfflineHours() const { return 3; }
  virtual std::optional<ReturnGameGiftReward> GetReturnReward(int level, float leftHours) const;

  // ---- videos and ads ----
  Decimal nonPurchaserVidReward = config_->NonPurchaserVideoAdRewardCoins;
  Decimal oneTimePurchaserVidReward = config_->OneTimePurchaserVideoAdRewardCoins;
  Decimal repeatPurchaserVidReward = config_->RepeatPurchaserVideoAdRewardCoins;
  Decimal videoAdRewardBonusCollect = config_->VideoAdRewardBonusCollectCoins;
  int nonPurchaserCap = 65;  // videos a day
  int lowPurchaserCap = 20;
  int highPurchaserCap = 20;
  int repeatPurchaserCap = 20;
  int watchAdForSpinUnlockSpins = 18;
  int watchAdForCoinUnlockLevel = 2;
  int NoAdsStarterPackCoinAmount = config_->NoAdsStartCoinAmount;
  float NoAdsPackagePriceToUse = config_->DefaultNoAdsPackagePrice;
  float fallbackNoAdsPackagePriceToUse = config_->DefaultNoAdsPackagePrice;
  int adsControlPopupLevel = config_->AdsControlPopup;
  int adsControlButtonLevel_max = config_->AdsControlButtonMaxLevel;
  // The offer after some levels: from which level on, after how many levels, and of which kind.
  int postLevelRewardedVideo_Level = 13;
  int postLevelRewardedVideo_minLevels = 2;
  int postLevelRewardedVideo_maxLevels = 4;
  float postLevelRewardedVideo_freq = 0.5f;
  float postLevelCollectionTile_freq = 0.4f;
  float postLevelAdsControl_freq = 0.1f;
  int postLevelAdsControl_duration = 3;  // levels without ads
  int postLevelAdsControl_minLvl = 15;

  // ---- store and offers ----
  // How much the catalogue's dearest pack up to 0.99, 1.99 ... gives; 0 when there is none.
  Decimal base099CreditPackSize() { return BasePackSize("credits", 0.99f); }
  // Nothing calls these yet.
  Decimal base199CreditPackSize() { return BasePackSize("credits", 1.99f); }
  Decimal base299CreditPackSize() { return BasePackSize("credits", 2.99f); }
  Decimal base499CreditPackSize() { return BasePackSize("credits", 4.99f); }
  Decimal base999CreditPackSize() { return BasePackSize("credits", 9.99f); }
  Decimal base1999CreditPackSize() { return BasePackSize("credits", 19.99f); }
  Decimal base4999CreditPackSize() { return BasePackSize("credits", 49.99f); }

  Decimal base099GemPackSize() { return BasePackSize("gems", 0.99f); }
  struct PackOnSale {
    float price;
    Decimal amount;
  };
  static std::vector<PackOnSale> (*PacksOnSale)(std::string_view kind);  // set by the catalogue

  float lifetime099SpendLimit = 19.99f;  // who spent more no longer sees the smallest pack
  bool starterPackEnabled = true;
  int starterPackLevel = 24;
  TimeSpan starterPackTimeSpan = TimeSpan::FromHours(24);
  TimeSpan starterPackWaterfalDelay = TimeSpan::FromHours(24);
  virtual int ltb_interval() const { return 8; }  // levels between offers of limited-time bundles
  std::vector<BonusRewardsContainer> bonusRewardDefaultData;
  virtual const std::vector<BonusRewardsContainer>& bonusRewardTiers() const {
    return bonusRewardDefaultData;
  }
  int bonusRewardPointsPerDollarSpent() const { return 50; }

  // ---- levels from which things show ----
  int leaguesUnlockLevel = 6;
  int events_unlockLevel = 6;
  int categoryUnlockLevel = 150;
  int storyPopupLevel = -1;
  int goldenAppleFtuxLevel = 6;
  int difficultySettingPromptLevel = 105;
  int storeButtonDisplayLevel = 0;
  int dcButtonDisplayLevel = 0;
  int leaguesButtonDisplayLevel = 0;
  int categoriesButtonDisplayLevel = 110;
  Json minigameUnlockLevels;  // by the key of the mini-game
  const Json& GetMinigamesUnlockKnobs() const { return minigameUnlockLevels; }

  // ---- category packs ----
  std::string categoryShowLevelsDisplay = "100";
  bool categoryShowButtonLocked = false;
  int categoryCompletionGoal = 2;  // packs for a reward; grows with each
  int categoryCompletionCountIncrease = 1;
  int categoryCompletionGoalMax = 10;
  int categoryMaxRequiredWords = 15;

 private:
  Decimal BasePackSize(std::string_view kind, float price);

  std::optional<std::string> titleFormat_;
  std::map<std::pair<std::string_view, float>, Decimal> basePackSizes_;
};

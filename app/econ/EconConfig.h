#pragma once
// The prices, rewards and levels that a game ships with. GameEcon starts from them; a game changes
// them where it registers itself (see GameTypes.h). One with values of its own derives from it and
// puts its own in place there, made from a copy of the one it finds: features have filled that in.

#include "app/econ/GiftRewards.h"

#include <string>

struct EconConfig {
  virtual ~EconConfig() = default;

  std::string NumberFormat = "#,##0";
  std::string NumberFormatDecimal = "#,##0.00";
  int DefaultPlayerCoins = 500;

  // ---- hints ----
  int HintCost = 120;
  int HintPickerCost = 240;
  int MegaHintCost = 650;
  int DiscountSizePercent = 50;
  int HintTutorialLevel = 20;
  int HintTutorialLevelV2 = 3;
  int PickerHintTutorialLevel = 34;
  int PickerHintTutorialLevelV2 = 20;
  int MegaHintTutorialLevel = 42;
  int FreeHintDailyBonusLevel = 13;

  // ---- extra words, and levels that ask for some ----
  int InitalExtraWordsReq = 10;
  int ExtraWordsReqInc = 2;
  int MaxExtraWordsReq = 100;
  int RewardCoins = 30;
  int ExtraReqIncrement = 1;
  int MaxExtraReqLevelsPerChapter = 10;
  int HintsPerChapterNonBuyer = 1;
  int HintsPerChapterOneTimeBuyer = 5;
  int HintsPerChapterRepeatBuyer = 10;
  int ExtraRequiredQuantityPerLevel = 2;
  int ExtraRequiredPostPurchaseLevel = 121;

  // ---- rewards ----
  int WordCoinBonus = 5;
  int ChapterCompleteBonus = 16;
  int RateBonus = 250;
  int FacebookConnectBonus = 500;
  int IncentivizedEmailPrompt = 150;
  int EmailPromptUnlockLevel = 51;
  int EmailPromptFrequency = 14;  // days
  int TimerHours = 8;             // between daily bonuses: from a late evening to an early morning
  std::map<int, DailyBonusTier> DailyBonusCoinRewardTiers;
  std::vector<int> DailyBonusVideoRewards;

  // ---- gifts ----
  GiftTable<GiftRewardTypeChance> GiftRewardTypeChances;
  GiftTable<GiftRewardTier> GiftRewardCoinRewardTiers;
  GiftTable<GiftRewardAmountChance> GiftRewardCoinAmountChances;
  GiftTable<GiftRewardAmountChance> GiftRewardFoodAmountChances;
  GiftTable<GiftRewardAmountChance> GiftRewardDiceRollAmountChances;
  GiftTable<GiftRewardAmountChance> GiftRewardGoldenCurrencyAmountChances;

  // ---- videos, ads and sales ----
  int NonPurchaserVideoAdRewardCoins = 25;
  int OneTimePurchaserVideoAdRewardCoins = 25;
  int RepeatPurchaserVideoAdRewardCoins = 25;
  int VideoAdRewardBonusCollectCoins = 50;
  int VideoAdPlayerLevel = 22;
  int AdsControlPopup = 27;  // level
  int AdsControlButtonMaxLevel = 70;
  int CreditPackMultiplier = 10;  // how many coins the store gives for each of the catalogue
  std::string LimitedTimeBundle = "id_bundles5";  // in the catalogue
  float DefaultNoAdsPackagePrice = 5.99f;
  int NoAdsStartCoinAmount = 400;
  bool WGWaterfall = true;
  int WGWaterfallIntervalDays = 7;
  int WaterfallDisplayMinutes = 10;

  // ---- the offer to skip the first levels ----
  bool AdvancedPlayerEnabled = false;
  int AdvancedPlayerPopupDisplay = 3;
  int AdvancedPlayerLevelToSkip = 56;
};

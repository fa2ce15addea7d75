/*
 * Holds the numbers of the running game's economy and lets the server's knobs change them.
 * ReadFromKnobs stores the knob groups, has FeatureKnobs apply the tables, this class's own among
 * them, and then runs KnobsRead for whatever shows such values. Knobs lists which path sets which
 * field and within what bounds. The rest are level gates and values worked out on demand from the
 * fields, the player's state or the packs on sale.
 */
#include "app/econ/GameEcon.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/Steps.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/KnobsModel.h"

#include <algorithm>

// ---- gates and derived values ----

GameEcon::GameEcon()
    : config_(App::Configuration()->econConfig),
      bonusRewardDefaultData({{0, 0, 0, 0, 0},
                              {1, 200, 10, 5, 5},
                              {2, 500, 20, 10, 5},
                              {3, 700, 30, 10, 10},
                              {4, 1200, 40, 15, 10},
                              {5, 1900, 50, 15, 20},
                              {6, 3100, 60, 25, 25},
                              {7, 5000, 70, 30, 30},
                              {8, 8100, 80, 35, 35},
                              {9, 13100, 90, 40, 40},
                              {10, 21200, 100, 50, 50}}) {}

// A knob of 24 opens at level 24 itself. -1 needs its own test, since every real level is above it
// and the feature would be on for everybody.
bool GameEcon::IsEnabledAndLevelMet(int playerLevel, int knobValue) {
  return knobValue != -1 && playerLevel >= knobValue;
}

// Here -1 means no upper limit, the opposite of the gate above. With 70, level 70 still passes and
// 71 doesn't.
bool GameEcon::IsEnabledAndLevelNotExeeded(int playerLevel, int knobValue) {
  return knobValue == -1 || playerLevel <= knobValue;
}

bool GameEcon::CountsInCents() {
  return App::Game() == GameId::Rubcard;
}

const std::string& GameEcon::titleFormat() {
  // Asked for once and then kept, so a format that changes later isn't picked up by this object.
  if (!titleFormat_) titleFormat_ = MetaGame().GetTitleFormat();
  return *titleFormat_;
}

int GameEcon::ExtraWordsTarget() const {
  // 0 stands for a target not yet set. Once it is filled in, a later change of the knob no longer
  // moves it here.
  if (Prefs::extraTarget == 0) Prefs::extraTarget = InitialExtraWordsReq;
  return Prefs::extraTarget;
}

int GameEcon::ExtraReqLevels() const {
  // With the defaults 1 and an increment of 1, three chapters without hints give 1 + 3 = 4 levels;
  // the maximum caps the sum.
  const int more = App::Player()->properties->ChaptersPlayedWithoutHints * extraReqIncrement;
  return std::min(extraReqDefaultLevelsPerChapter + more, extraReqMaxLevelsPerChapter);
}

std::optional<ReturnGameGiftReward> GameEcon::GetReturnReward(int, float) const {
  return std::nullopt;
}

std::vector<GameEcon::PackOnSale> (*GameEcon::PacksOnSale)(std::string_view kind) = nullptr;

// Once found, a size stays: other packs are measured by it even while a sale changes this one.
Decimal GameEcon::BasePackSize(std::string_view kind, float price) {
  // A reference into the map, so the assignment below also stores the result. The key keeps only a
  // view of the kind, whose text must outlive this object, as the literals in the header do.
  Decimal& size = basePackSizes_[{kind, price}];
  // An entry of 0 doesn't count as found: it is searched again at the next call, for instance once
  // the catalogue has set PacksOnSale.
  if (size > 0 || !PacksOnSale) return size;
  float dearest = 0;
  for (const PackOnSale& pack : PacksOnSale(kind)) {
    // Keeps the dearest pack within the limit. For 4.99 and packs at 0.99, 2.99 and 9.99, the
    // amount of the 2.99 pack is taken; at equal prices the later pack wins.
    if (pack.price > price || pack.price < dearest) continue;
    dearest = pack.price;
    size = pack.amount;
  }
  return size;
}

// ---- knobs ----

void GameEcon::ReadFromKnobs() {
  // Stored before FollowAll, because the tables of the group "word_gameplay" read it back through
  // GetGameplayKnobs.
  knobsConfigjs = KnobsModel::getWordGameplayKnobs();
  if (CountsInCents() || !HasKnobs(knobsConfigjs)) return;
  otherKnobsConfigjs = KnobsModel::getGameplayKnobs();
  FeatureKnobs::FollowAll();
  // Last, so that whoever listens finds the new values already in place.
  KnobsRead().Run();
}

// Only the function is registered at startup; the economy is looked up at each pass, so the rows
// belong to the game that runs then.
static const FeatureKnobs econKnobs([] { return App::getGameEcon()->Knobs(); });

// Within a run a tier of the daily bonus keeps its first value; only new ones join.
static bool JoinTiers(const Json& knob, std::map<int, DailyBonusTier>& tiers) {
  std::vector<GiftRewardTier> read;
  if (!FromKnob(knob, read)) return false;
  // The position in the list is the tier's key, and try_emplace leaves existing keys alone: with
  // tiers 0 to 2 present, a list of five adds just 3 and 4.
  for (size_t i = 0; i < read.size(); ++i) tiers.try_emplace(static_cast<int>(i), read[i]);
  return true;
}

// Kept values are stored by row number, so the rows must keep their number and order throughout a
// game. One path may fill two fields, as "hint_tutorial_level" does; where two paths fill one
// field, the later row wins.
KnobTable GameEcon::Knobs() {
  constexpr int kMostCoins = Knob::kMostCoins, kMostTimes = Knob::kMostTimes;
  const auto gift = [this](GiftRewardSource source) {
    std::vector<GiftRewardTier>& tiers = GiftRewardCoinRewardTiers()[source];
    return Knob("dly_bn_v2.cbt", tiers,
                [&tiers](const Json& knob) { return FromFilledKnob(knob, tiers); });
  };
  const auto span = [](std::string_view path, TimeSpan unit, TimeSpan& value) {
    return Knob(path, value, [unit, &value](const Json& knob) {
      float units = -1;
      // Checked before value is touched, so a negative or too large number leaves the old span
      // standing.
      if (!FromKnob(knob, units) || units < 0 || units > kMostTimes) return false;
      // Converted through hours: 2 with a unit of days gives 2 * 24 = 48 hours, and fractions such
      // as 0.5 work too.
      value = TimeSpan::FromHours(units * unit.totalHours());
      return true;
    });
  };
  // clang-format off
  return {
      {"initial_coins", InitialPlayerCoins, 0, kMostCoins},
      {"initial_gems", InitialPlayerGems, 0, kMostCoins},

      // ---- hints ----
      {"hint_cost", HintCost, 0, kMostCoins},
      {"hp_c", HintPickerCost, 0, kMostCoins},
      {"mh_c", HintMEGACost, 0, kMostCoins},
      {"hd_s", hintDiscountSizePercent, 0, 100},
      {"d_s.pl", difficultySettingPromptLevel},
      {"d_s.cd_hd", difficultySettingHintDiscount, 0, kMostCoins},
      {"hint_tutorial_level", hintTutorialLevel},
      {"hint_tutorial_level", hintTutorialLevelV2},
      {"hp_t_l", hintPickerTutorialLevel},
      {"hp_t_l", hintPickerTutorialLevelV2},
      {"hp_u_l", hintPickerUnlockLevel},
      {"hp_u_l", hintPickerUnlockLevelV2},
      {"mh_t_l", hintMEGATutorialLevel},
      {"fh_l*", freeHintPopupLevel},
      {"fh_db_l*", freeHintPostDailyBonus},
      {"fht.fl", freeHintFinalLevel},

      // ---- extra words, levels ----
      {"initial_extra_words_required", InitialExtraWordsReq, 1},
      {"extra_words_increment", ExtraWordsIncrement, 0, kMostTimes},
      {"extra_words_max_required", ExtraWordsMaxReq, 1},
      {"extra_words_reward", ExtraWordsReward, 0, kMostCoins},
      {"erw_v2.bc", extraReqBeginningChapter},
      {"erw_v2.def", extraReqDefaultLevelsPerChapter, 0, kMostTimes},
      {"erw_v2.inc", extraReqIncrement, 0, kMostTimes},
      {"erw_v2.max", extraReqMaxLevelsPerChapter, 0, kMostTimes},
      {"erw_v2.hpc.nb", extraReqHintsPerCh_BuyNone},
      {"erw_v2.hpc.1tb", extraReqHintsPerCh_BuyFirst},
      {"erw_v2.hpc.rb", extraReqHintsPerCh_BuyRepeat},
      {"erw_v2.qpl", extraReqQuantityPerLevel, 0, kMostTimes},
      {"erw_v2.pp_lvl", extraReqPostPurchaseLvl},

      // ---- rewards ----
      {"starred_word_reward", wordCoinBonus, 0, kMostCoins},
      {"ecrem", extraChapterEventMultiplier, 0, kMostTimes},
      {"rating_reward", ratingReward, 0, kMostCoins},
      {"facebook_connect_bonus", fbConnectBonus, 0, kMostCoins},
      {"email_collect_reward", emailCollectReward, 0, kMostCoins},
      {"email_collect_days", emailCollectTimeoutDays, 0, kMostTimes},
      {"ec_l", emailCollectPopupLevel},
      {"dly_bn_v2.cbt", dailyBonusTiers, [this](const Json& knob) { return JoinTiers(knob, dailyBonusTiers); }},
      gift(GiftRewardSource::DailyBonusRegular),
      gift(GiftRewardSource::DailyBonusFTUX),
      gift(GiftRewardSource::DailyBonusPickAnother),
      {"dly_bn_v2.rv", dailyBonusVideoRewards},
      {"db_ftux.lvl", dbFtuxLevel},
      {"db_ftux.cr", dbFtuxCr, 0, kMostCoins},
      {"gt_pu", subscriptionPromoPostDailyBonusLevel},

      // ---- videos and ads ----
      {"va_rew*.np", nonPurchaserVidReward, 0, kMostCoins},
      {"va_rew*.otp", oneTimePurchaserVidReward, 0, kMostCoins},
      {"va_rew*.rp", repeatPurchaserVidReward, 0, kMostCoins},
      {"v_ad_rw_b", videoAdRewardBonusCollect, 0, kMostCoins},
      {"ios_na_am", NoAdsStarterPackCoinAmount, 0, kMostCoins},
      {"android_na_am", NoAdsStarterPackCoinAmount, 0, kMostCoins},  // this one wins
      {"raf_p", NoAdsPackagePriceToUse, 0, kMostCoins},
      {"ac_l*", adsControlPopupLevel},
      {"acb_mx", adsControlButtonLevel_max},
      {"plop*.ow.rv", postLevelRewardedVideo_freq, 0, kMostTimes},
      {"plop*.ow.ct", postLevelCollectionTile_freq, 0, kMostTimes},
      {"plop*.ow.ac", postLevelAdsControl_freq, 0, kMostTimes},
      {"plop*.ac.dur", postLevelAdsControl_duration, 0, kMostTimes},
      {"plop*.ac.lvl", postLevelAdsControl_minLvl},
      {"pl_l*", postLevelRewardedVideo_Level},
      {"pl_mn*", postLevelRewardedVideo_minLevels, 0, kMostTimes},
      {"pl_mx*", postLevelRewardedVideo_maxLevels, 0, kMostTimes},

      // ---- store and offers ----
      {"cs.99_lsl", lifetime099SpendLimit, 0, kMostCoins},
      {"s_p.en", starterPackEnabled},
      {"s_p.lvl", starterPackLevel},
      span("s_p.t", TimeSpan::FromHours(1), starterPackTimeSpan),
      span("s_p.wd", TimeSpan::FromDays(1), starterPackWaterfalDelay),

      // ---- levels from which things show ----
      {"l_u_l", leaguesUnlockLevel},
      {"eul", events_unlockLevel},
      {"spl", storyPopupLevel},
      {"gcp_ftux", goldenAppleFtuxLevel},
      {"h_s.store", storeButtonDisplayLevel},
      {"h_s.d_c", dcButtonDisplayLevel},
      {"h_s.leag", leaguesButtonDisplayLevel},
      {"h_s.cat", categoriesButtonDisplayLevel},
      {"h_s.cat_sbl", categoryShowButtonLocked},
      {"mg_ulk_lvls", minigameUnlockLevels},

      // ---- collections ----
      {"cat.lvl", categoryUnlockLevel},
      {"cat.g", categoryCompletionGoal, 1, kMostTimes},
      {"cat.gi", categoryCompletionCountIncrease, 0, kMostTimes},
      {"cat.gm", categoryCompletionGoalMax, 1, kMostTimes},
      {"cat.lmw", categoryMaxRequiredWords, 1, kMostTimes},
      {"cat.sld", categoryShowLevelsDisplay},
  };
  // clang-format on
}

#pragma once
// The economy of the trivia game: every cost, level, table and weight of its quizzes, chests,
// experts and events. Values follow the server's knobs, so read them when you need them.

#include "app/econ/GameEcon.h"
#include "app/econ/PowerupEcon.h"
#include "games/trivia/econ/QuizTerms.h"

#include <algorithm>
#include <map>

class QZREcon : public GameEcon {
 public:
  static QZREcon& Get();  // only while the trivia game runs

  void ReadFromKnobs() override;
  KnobTable Knobs() override;

  // ---- a new player ----
  Decimal startingCoins = 2500;
  int startingGems = 500;

  // ---- a quiz ----
  float quizDuration = 30;      // seconds for a question
  int veryEasyLevelLimit = 15;  // below it only the easiest are asked
  int ftux2LevelLimit = 50;     // up to it the orders for newcomers hold
  int levelsPerChapter = 10;
  int maxStreak = 20;
  // By the number of questions: the difficulty of each.
  using DifficultyOrders = std::map<int, std::vector<int>>;
  DifficultyOrders quizDifficultyOrders = {{3, {0, 0, 0}},
                                           {4, {0, 0, 0, 0}},
                                           {5, {0, 0, 0, 0, 1}},
                                           {6, {0, 0, 0, 0, 1, 1}},
                                           {7, {0, 0, 0, 0, 0, 1, 1}}};
  DifficultyOrders FTUX2quizDifficultyOrders = quizDifficultyOrders;
  // From a level on: so many questions.
  std::map<int, int> quizLengthBucketA = {{-1, 3}, {0, 4}, {51, 5}, {201, 6}, {501, 7}};
  std::map<int, int> quizLengthBucketB = {{-1, 3}, {0, 4}, {21, 5}, {100, 6}, {501, 7}};
  const std::map<int, int>& quizLength() const;  // that of the player's bucket

  // ---- entry, in coins; who pays more wins a multiple of the stars ----
  int _quizEntryCost = 100;
  int defaultQuizEntryCost() const { return _quizEntryCost; }
  int dynamicQuizEntryCost() const;  // of the next quiz
  int variableEntryUnlock = 10;
  std::vector<int> variableEntryCost = {100, 200, 300, 400};
  std::vector<int> variableMultipliers = {1, 2, 5, 10};
  int currentMultiplier() const;  // the player's choice among these, as an index; 0 while locked
  void SetCurrentMultiplier(int index) const;
  void ChooseMultiplier(int index) const;  // the player himself
  // For a quiz whose entry was paid before he chose another one; then back.
  void PlayWithMultiplier(int index) const;
  void GoBackToChosenMultiplier() const;

  // ---- what a won quiz pays ----
  float quizRewardConstant = 0.5f;                  // share of the entry cost
  bool variableLevelCompleteRewardEnabled = false;  // of the raised cost, too
  int multiplierRedrawUnlockLevel = 8;
  std::map<ChestType, int> chestWeights = {
      {ChestType::Wooden, 60}, {ChestType::Silver, 30}, {ChestType::Golden, 10}};
  std::map<ChestType, std::vector<int>> chestRewardMultis = {
      {ChestType::Wooden, {2, 2, 4}},
      {ChestType::Silver, {2, 2, 3, 3, 4, 5}},
      {ChestType::Golden, {2, 2, 3, 3, 4, 4, 5, 6, 7}}};

  // ---- categories; costs are gems ----
  int categoryRerollCost = 20;
  int playLastCategoryCost = 30;
  int earlyCategoryUnlockCost = 50;
  int earlyCategoryUnlockLevel = 10;
  int moreCategoriesShowLevel = 2;
  std::map<QZRCategoryID, int> primaryCategoryOdds = {{QZRCategoryID::General, 40},
                                                      {QZRCategoryID::Entertainment, 40},
                                                      {QZRCategoryID::Sports, 20}};
  std::map<int, QZRCategoryRankInfo> QZRCategoryRankEcon = {
      {1, {7, 10}},  {2, {15, 15}}, {3, {20, 20}}, {4, {25, 25}},  {5, {30, 30}},
      {6, {40, 40}}, {7, {50, 50}}, {8, {75, 75}}, {9, {100, 100}}};

  struct UnlockLevel {
    std::string subCategory;
    int level;
  };
  using UnlockLevels = std::vector<UnlockLevel>;
  static const UnlockLevels& DefaultCategoryUnlockLevels();
  // Those of one language and region, from lines of name, tab and level.
  struct QZRCategoryEcon {
    QZRCategoryEcon(std::string_view text, std::string_view locale);
    std::string locale;
    UnlockLevels categoryUnlockLevels;
  };

  // ---- power-ups ----
  std::map<QZRPowerupType, PowerupEcon> PowerupData = {
      {QZRPowerupType::REMOVE_WRONG_ANSWERS, {3, 3, 5, 12, 30}},
      {QZRPowerupType::REROLL_QUESTION, {7, 7, 10, 13, 30}},
      {QZRPowerupType::ASK_EXPERT, {5, 5, 7, 19, 30}}};
  bool hintReminderEnabled = true;
  int hintReminderUnlockLevel = 10;
  int hintReminderLevelInterval = 5;
  int hintReminderMaxViews = 3;
  int lowGemThreshold = 100;
  int rewardedVideoGemReward = 15;

  // ---- extra lives ----
  int extraLifeCost = 50;      // gems
  int extraLifeCoolDown = 15;  // minutes from one free life to the next
  bool bonusRewardedLivesEnabled = false;
  int videosForExtraLife = 2;
  int maxExtraLives = 3;  // that he may earn; he may begin with more
  int MostLives() const { return std::max(maxExtraLives, startingLives_ - 1); }
  // Gives a new player the lives that the knobs name, once. Whoever is later calls it: the knobs or
  // the saved progress.
  void ApplyStartingLives();
  bool overridenInitialValues = false;

  // ---- experts ----
  int expertsUnlockLevel = 5;
  int askExpertGemCost = 20;  // in the place of the power-up's own cost
  int expertCooldownHours = 4;
  std::map<QZRExpertRarites, int> expertOdds = {{QZRExpertRarites::Common, 40},
                                                {QZRExpertRarites::Uncommon, 30},
                                                {QZRExpertRarites::Rare, 20},
                                                {QZRExpertRarites::Epic, 10}};

  // ---- challenging a friend ----
  int caf_unlockLevel = 5;
  int caf_frequencyShown = 5;
  Decimal caf_reward_coins = 50;

  // ---- every day ----
  QZRQotdEcon qotdEcon;
  std::vector<GiftRewardTier> QZRDailyBonusCoinRewardTiersV2 = {{0, {100, 120, 150}},
                                                                {100, {80, 100, 120}},
                                                                {250, {60, 80, 100}},
                                                                {500, {40, 60, 80}},
                                                                {1000, {20, 40, 60}}};
  const std::vector<GiftRewardTier>& DailyBonusTiersV2() const {
    return QZRDailyBonusCoinRewardTiersV2;
  }

  // ---- store ----
  std::vector<BonusRewardsContainer> qzrBonusRewardDefaultData = {
      {0, 0, 0, 0, 0},       {1, 200, 10, 5, 5},     {2, 500, 20, 10, 5},     {3, 700, 30, 10, 10},
      {4, 1200, 40, 15, 10}, {5, 1900, 50, 15, 20},  {6, 3100, 60, 25, 25},   {7, 5000, 70, 30, 30},
      {8, 8100, 80, 35, 35}, {9, 13100, 90, 40, 40}, {10, 21200, 100, 50, 50}};
  const std::vector<BonusRewardsContainer>& bonusRewardTiers() const override {
    return qzrBonusRewardDefaultData;
  }
  int ltb_interval() const override { return 4; }

  // ---- events, which set these from their data ----
  std::optional<TriviaMastersEcon> TriviaMastersEventEcon;
  std::optional<TriviaPursuitEcon> TriviaPursuitEventEcon;
  std::vector<StarChampionshipTier> StarChampionshipEventEcon = {
      {0, 0, 0}, {1, 2000, 10}, {2, 6000, 30}, {3, 13000, 50}, {4, 25000, 75, true}};

 private:
  int startingLives_ = 0;  // 0: no knob names any
};

#pragma once
// All experts, and what finding, raising and asking them takes. Who they are stands in the resource
// "games/trivia/experts/experts", what their levels cost in "economy" beside it.

#include "games/trivia/experts/QZRExpert.h"

#include <deque>
#include <map>

class QZRExpertProgressData;

struct ExpertLevelReq {
  int targetLevel, cardsNeeded, coinsNeeded;
};

struct ExpertCardEcon {
  QZRExpertRarites rarity{};
  std::vector<ExpertLevelReq> myReqs;  // lowest first
};

class QZRExpertEcon {
 public:
  using CardChances = std::map<int, int>;             // the first, second ... card: in percent
  using Outcomes = std::map<QZRExpertOutcomes, int>;  // weights
  using enum QZRExpertOutcomes;

  QZRExpertEcon() = default;
  QZRExpertEcon(const QZRExpertEcon&) = delete;
  void Load();

  std::vector<std::string> defaultUnlockedExperts;
  int expertSpeedUpCost = 15;  // gems
  CardChances DailyBonusCardProbabilities = {{1, 100}, {2, 80}, {3, 20}};
  CardChances ChapterRewardCardProbabilities = {{1, 100}, {2, 100}, {3, 50}, {4, 20}};
  std::map<int, Outcomes> expertProbibilites = {  // by stars
      {1, {{Remove1, 30}, {Remove2, 50}, {GiveAnswer, 20}}},
      {2, {{Remove1, 20}, {Remove2, 40}, {GiveAnswer, 40}}},
      {3, {{Remove1, 10}, {Remove2, 30}, {GiveAnswer, 60}}},
      {4, {{Remove2, 20}, {GiveAnswer, 80}}},
      {5, {{GiveAnswer, 100}}}};
  std::vector<ExpertCardEcon> expertLevelUpEcon;
  std::vector<QZRCategoryExpertEcon> econs;

  const std::deque<QZRExpert>& all() const { return all_; }  // section after section
  static int getExpertCooldown();                            // hours
  static const std::map<QZRExpertRarites, int>& getCardRarityProbabilities();
  const std::vector<std::string>& getDefaultUnlocked() const { return defaultUnlockedExperts; }
  const CardChances& getDBProbabilities() const { return DailyBonusCardProbabilities; }
  const CardChances& getCRProbabilities() const { return ChapterRewardCardProbabilities; }
  // Nothing calls this yet.
  const std::vector<ExpertCardEcon>& cardEcon() const { return expertLevelUpEcon; }
  const ExpertCardEcon* cardEconOf(QZRExpertRarites rarity) const;
  const Outcomes* getOutcomesByLevel(int level) const;
  // None at its highest level. Without progress: of an expert that the player has yet to find.
  const ExpertLevelReq* getReqFromExpert(const QZRExpert& exp,
                                         const QZRExpertProgressData* prog) const;

 private:
  void LoadExperts();

  std::deque<QZRExpert> all_;  // everybody else points into it
};

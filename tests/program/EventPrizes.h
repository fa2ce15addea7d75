#pragma once
// Each type of event that may owe the player something, with a way to win it.

#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"
#include "events/bigquiz/QZRBigQuizEvent.h"
#include "events/bingo/BingoEventHandler.h"
#include "events/crownclash/PvpCrownClashEvent.h"
#include "events/dice/SnakesAndLaddersEventHandler.h"
#include "events/keys/KeyToRichesEventHandler.h"
#include "events/leaderboard/LeaderboardEventHandler.h"
#include "events/levelchallenge/LevelChallengeHandler.h"
#include "events/lightning/LightningLevelsEventHandler.h"
#include "events/lightning/LightningWordsHandler.h"
#include "events/points/madness/AttackMadnessEventHandler.h"
#include "events/points/madness/RaidMadnessEventHandler.h"
#include "events/puzzle/PuzzleCollectionHandler.h"
#include "events/season/SeasonPassEventHandler.h"
#include "events/spinking/SpinKingEventHandler.h"
#include "events/streaks/HintManiaEventHandler.h"
#include "events/streaks/HotStreakEventHandler.h"
#include "events/streaks/SuperStreakEventHandler.h"
#include "events/streaks/WildWeekendHandler.h"
#include "events/trail/OnTheTrailEventHandler.h"
#include "events/wordhunt/WordHuntEvent.h"
#include "games/forest/events/island/IslandParadiseEventHandler.h"
#include "games/forest/events/master/ForestMasterEventHandler.h"
#include "games/restaurant/events/master/RestaurantMasterEventHandler.h"
#include "games/restaurant/events/spicy/HotNSpicyEventHandler.h"
#include "social/clubclash/ClubClashEvent.h"
#include "social/letterbank/LetterBankEventHandler.h"
#include "tests/events/frame/EventsTest.h"

struct Won {
  std::string type;
  void (*win)(WGEventHandler& event);
};

// As if the feed had brought these data.
inline void Hear(WGEventHandler& event, std::string_view data) {
  event.myEvent->eventData = JsonOf(data);
  event.OnDataUpdated(event.myEvent);
}

template <class Event>
Event& As(WGEventHandler& event) {
  return dynamic_cast<Event&>(event);
}

inline const std::vector<Won> kInWordGames = {
    {"LevelChallenge",
     [](WGEventHandler& event) {
       LevelChallengeHandler::CompletedLevels.Set(LevelChallengeHandler::RequiredLevels() - 1);
       event.OnLevelComplete(1);
     }},
    {"WordBingo",
     [](WGEventHandler& event) {
       As<BingoEventHandler>(event).HACKGrantBingo();
       As<BingoEventHandler>(event).progression.SaveToJSON();
     }},
    {"Leaderboard",
     [](WGEventHandler& event) {
       event.myEvent->inExpireInterval = true;
       Hear(event, R"({"rank": 2, "economy": {"value": [{"min": 1, "max": 5, "rew": 900}]}})");
     }},
    {"CrownClashPvP",
     [](WGEventHandler& event) { As<PvpCrownClashEvent>(event).AddHackedCrowns(5000); }},
    {"CrownClashCvC",
     [](WGEventHandler& event) {
       const Json prize = Json().Set("coins", 70).Set("golden", 7);
       const Json reward = Json().Set("id", event.myEvent->id).Set("reward", prize);
       Hear(event, Json().Set("reward", reward).Write());
     }},
    {"LetterBank",
     [](WGEventHandler& event) {
       Hear(event, R"({"eligible": true, "club_total": 1500, "reward_req": {"eligible": true},
                       "economy": {"rew": {"t_1": {"c_ch": 100, "c_amt_ch": [{"amt": 25, "ch": 1}]}}}})");
     }},
    {"HotStreak",
     [](WGEventHandler& event) {
       CKeystash::SetString("hotStreakData",
                            Json().Set("id", event.myEvent->id).Set("wonAt", 9).Write());
       event.Init(event.myEvent);
     }},
    {"SuperStreak",
     [](WGEventHandler& event) {
       auto& streaks = As<SuperStreakEventHandler>(event);
       streaks.levelsCompletedThisTier = streaks.getCurrentTierReq();
       streaks.SaveData();
     }},
    {"HintMania",
     [](WGEventHandler& event) {
       auto& hints = As<HintManiaEventHandler>(event);
       hints.hintRewardOdds = 100;
       hints.RollForReward();
     }},
    {"WildWordWeekend", [](WGEventHandler& event) { event.HackAddLevels(999); }},
    {"WordHunt",
     [](WGEventHandler& event) {
       auto& hunt = As<WordHuntEvent>(event);
       hunt.collectedWords = hunt.getCurrentWordList();
       hunt.SaveData();
     }},
    {"PuzzleCollection",
     [](WGEventHandler& event) {
       for (int piece = 0; piece < PuzzleCollectionHandler::DEFAULT_PIECES_TOTAL_COUNT; ++piece)
         As<PuzzleCollectionHandler>(event).CollectPiece();
     }},
    {"LightningLevels",
     [](WGEventHandler& event) {
       auto& progress = As<LightningLevelsEventHandler>(event).eventProgress;
       progress.CompletedCount = event.PointsRequired();
       progress.SaveToJSON();
     }},
    {"LightningWords",
     [](WGEventHandler& event) {
       auto& progress = As<LightningWordsHandler>(event).eventProgress;
       progress.completedWords = event.PointsRequired();
       progress.Save();
     }},
    {"OnTheTrail", [](WGEventHandler& event) { event.OnLevelComplete(999); }},
    {"SnakesAndLadders",
     [](WGEventHandler& event) {
       auto& progress = As<SnakesAndLaddersEventHandler>(event).eventProgress;
       progress.GiftDue = 1;
       progress.SaveToJSON();
     }},
    {"SpinKing",
     [](WGEventHandler& event) {
       do As<SpinKingEventHandler>(event).Spin();
       while (event.Owes().things.empty());
     }},
    {"SeasonPass", [](WGEventHandler&) {}},  // its first reward is open from the start
};

inline const std::vector<Won> kInTheForest = {
    {"ForestMaster",
     [](WGEventHandler& event) {
       auto& progress = As<ForestMasterEventHandler>(event).progressData;
       progress.unpaidForest = 3;
       progress.SaveToJSON();
     }},
    {"IslandParadiseSymbol", [](WGEventHandler& event) { event.SetPointsCollected(20); }},
    {"AttackMadness",
     [](WGEventHandler& event) { As<AttackMadnessEventHandler>(event).AddPoints(500); }},
    {"RaidMadness",
     [](WGEventHandler& event) { As<RaidMadnessEventHandler>(event).AddPoints(500); }},
};

inline const std::vector<Won> kInTheRestaurant = {
    {"RestaurantMaster",
     [](WGEventHandler& event) {
       auto& progress = As<RestaurantMasterEventHandler>(event).progressData;
       progress.unpaidLevel = 3;
       progress.SaveToJSON();
     }},
    {"HotNSpicy", [](WGEventHandler& event) { As<HotNSpicyEventHandler>(event).AddPoints(500); }},
};

inline const std::vector<Won> kInQuizzes = {
    {"BigQuiz",
     [](WGEventHandler& event) {
       App::Player()->SetLevel(App::Player()->level() + As<QZRBigQuizEvent>(event).levelsNeeded);
       App::Player()->SaveState();
     }},
};

// What is won or paid for is the player's, whatever comes between. The places where something is
// taken or paid are counted by program; a folder that has one either has a row in the table here,
// which every break goes through, or stands among those that still lack one.
//
// The short run tries one break a place. All of them, half an hour:
//
//   build/program_tests --gtest_also_run_disabled_tests --gtest_filter='*WonAndPaid*'

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "economy/purchases/Checkout.h"
#include "events/frame/EventHooks.h"
#include "games/forest/chests/GVQMysteryChestManager.h"
#include "games/phrases/play/EntryFee.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/round/QZRMainController.h"
#include "minigames/frame/RunPurchases.h"
#include "tests/program/EventPrizes.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

namespace {

enum class Break { kKill, kBack, kHome, kLink, kTwoDays, kEnd, kOfflineStart };
constexpr int kBreaks = 7;
constexpr const char* kBreakNames[kBreaks] = {"a kill",
                                              "Back",
                                              "home",
                                              "a link",
                                              "two days",
                                              "the event's end",
                                              "a start without the server"};

class WonAndPaidTest : public EventsTest {
 public:
  using EventsTest::Coins;
  using EventsTest::Do;
  using EventsTest::Enter;
  using EventsTest::Until;
  using EventsTest::Wait;

  // Wins or pays for something; afterwards tells what has come of it.
  struct Place {
    std::string folder;
    GameId game;
    int level;
    void (*win)(WonAndPaidTest& player);
    std::string (*have)(WonAndPaidTest& player);
  };
  static const std::vector<Place> kPlaces;

 protected:
  void Interrupt(Break how) {
    const bool inLobby = MetaGame().getActiveSceneType() == SceneType::Lobby;
    const auto* const windows = WGWindowManager::Instance();
    switch (how) {
      case Break::kKill:
        return ComeBack();
      case Break::kBack:
        if (!inLobby || (windows && windows->CurrentWindow())) Do("key Back");
        return Wait(2);
      case Break::kHome:
        if (!inLobby) MetaGame().OnClickHome();
        return Wait(2);
      case Break::kLink:
        Do(R"(link {"scene": "Game"})");
        return Wait(5);
      case Break::kTwoDays:
        Do("leave +2d");
        return Wait(2);
      case Break::kEnd:
        Do("event none");
        return Wait(1);
      case Break::kOfflineStart:
        Kill();
        Do("offline on");
        Start();
        Wait(4);
        Do("offline off");
        return PassOtherWindows();
    }
  }

  std::string Play(const Place& place, std::optional<Break> how) {
    Choose(place.game);
    Begin(place.level);
    place.win(*this);
    Frames(2);
    if (how) Interrupt(*how);
    return place.have(*this);
  }

  // Each place with `breaks` of the breaks; they take turns.
  void GoThroughTable(int breaks) {
    int turn = 0;
    for (const Place& place : kPlaces) {
      const std::string undisturbed = Play(place, {});
      EXPECT_NE(undisturbed, "") << place.folder;
      for (int i = 0; i < breaks; ++i) {
        const int how = turn++ % kBreaks;
        SCOPED_TRACE(Concat(place.folder, " with ", kBreakNames[how], " between"));
        EXPECT_EQ(Play(place, static_cast<Break>(how)), undisturbed);
      }
    }
  }

  using Things = std::multiset<std::string>;
  static void Add(const WonPrize& prize, Things& to) {
    for (const auto& [type, amount] : prize.things)
      to.insert(Concat(prize.source, ": ", amount, " ", type));
  }
  // All events at once; whatever comes between, their end brings what they owed.
  void PlayEvents(GameId game, int level, const std::vector<Won>& events, Break how) {
    SCOPED_TRACE(kBreakNames[static_cast<int>(how)]);
    Choose(game);
    Begin(level);
    if (game == GameId::Groveline) Do(R"(forest {"forest": 6})");
    // The results of three are the server's, which a restart asks again; a spin pays at the next
    // start.
    static const std::set<std::string> kOtherwise = {"Leaderboard", "CrownClashCvC", "LetterBank",
                                                     "SpinKing"};
    Things owed;
    for (const Won& event : events)
      if (!kOtherwise.contains(event.type)) Do("event " + event.type);
    for (const auto& [type, win] : events) {
      if (kOtherwise.contains(type)) continue;
      WGEventHandler* const event = WordGameEventsController::HandlerOf(type);
      ASSERT_TRUE(event) << type;
      win(*event);
      Add(event->Owes(), owed);
    }
    Prefs::SetInt("saves", 1);
    Frame();
    Interrupt(how);
    Do("event none");
    Do("clock +30d");
    Things taken;
    for (const WonPrize& prize : Winnings::Abandoned()) Add(prize, taken);
    EXPECT_EQ(taken, owed);
  }
};

int WheelsToPlay() {
  int wheels = 0;
  for (const WonPrize& prize : Winnings::Abandoned())
    for (const auto& [type, amount] : prize.things) wheels += type == "bonus_wheel";
  return wheels;
}

using KVQ::Minigames::RunPurchases;
using Player_ = WonAndPaidTest;
const std::vector<WonAndPaidTest::Place> WonAndPaidTest::kPlaces = {
    {"economy/purchases", GameId::Lexomire, 30,
     [](Player_& player) {
       player.Do("pay pending");
       Checkout::Buy(WGWindowManager::Instance(), *PurchaseModel::Of("id_credits1"));
       player.Wait(2);
     },
     [](Player_& player) {
       const int before = player.Coins();
       player.Do("pay settle");
       player.Wait(3);
       return ToText(player.Coins() - before);
     }},
    {"events/bonus", GameId::Lexomire, 30,
     [](Player_& player) {
       EventHooks::Get().playBonusGame({GameEventRewardType::BonusWheel, "Test", {}, {}});
       player.Wait(1);
     },
     [](Player_& player) {
       WGWindowManager::Instance()->CloseAllWindows();
       player.Wait(1);
       return ToText(WheelsToPlay());
     }},
    {"games/trivia", GameId::Quizline, 12,
     [](Player_& player) {
       player.Do(R"(player {"credits": 1000})");
       KeptQuiz::Enter(false, 100, "Test");
     },
     [](Player_& player) { return Concat(KeptQuiz::Waits(false), " ", player.Coins()); }},
    {"games/trivia", GameId::Quizline, 12,
     [](Player_& player) {
       KeptQuiz::Enter(false, 100, "Test");
       player.Enter(SceneType::Game);
       player.Wait(2);
       WGWindowManager::Instance()->CloseAllWindows();
       QZRMainController::Instance()->OnCategorySelected({"Animals"});
       player.Do("answer right");
       player.Wait(3);
     },
     [](Player_&) {
       const auto quiz = KeptQuiz::Resume(false);
       return quiz ? Concat(quiz->quizCategory, " ", quiz->countedAnswers()) : "";
     }},
    {"minigames/frame", GameId::Lexomire, 60,
     [](Player_& player) {
       player.Do(R"(player {"credits": 1000})");
       RunPurchases::Buy(RunPurchases::kHint, 120, "Test");
     },
     [](Player_& player) {
       RunPurchases::RunLeft();
       return Concat(RunPurchases::Due(RunPurchases::kHint, 120), " ", player.Coins());
     }},
    {"games/phrases", GameId::Saywheel, 12,
     [](Player_& player) {
       player.Do(R"(player {"credits": 1000})");
       EntryFee::Pay("Test");
     },
     [](Player_& player) { return Concat(EntryFee::Due(), " ", player.Coins()); }},
    {"games/forest", GameId::Groveline, 60,
     [](Player_& player) {
       player.Do(R"(forest {"forest": 6})");
       auto& chests = *Groveline::GVQMysteryChestManager::Instance();
       chests.Hack_ForceRewardRaid();
       chests.GetRandomRewardForChest({Groveline::GVQWordChestType::Bronze}, true);
     },
     [](Player_&) {
       const auto left = Groveline::GVQMysteryChestManager::CardsLeft();
       return left.empty() ? ""
                           : ToText(Groveline::HasReward(left, Groveline::GVQRewardType::Raid));
     }},
};

TEST_F(WonAndPaidTest, WhatIsPaidForOrWonOutsideOfEventsIsHadOnce) {
  GoThroughTable(1);
}
TEST_F(WonAndPaidTest, DISABLED_ThroughEveryBreak) {
  GoThroughTable(kBreaks);
}
TEST_F(WonAndPaidTest, WhatEventsOweOutlivesAStartWithoutTheServer) {
  PlayEvents(GameId::Saywheel, 40, kInQuizzes, Break::kOfflineStart);
  PlayEvents(GameId::Larderlux, 20, kInTheRestaurant, Break::kTwoDays);
}
TEST_F(WonAndPaidTest, DISABLED_WhatEventsOweOutlivesEveryBreak) {
  for (int how = 0; how < kBreaks; ++how) {
    PlayEvents(GameId::Lexomire, 110, kInWordGames, static_cast<Break>(how));
    PlayEvents(GameId::Groveline, 110, kInTheForest, static_cast<Break>(how));
    PlayEvents(GameId::Larderlux, 20, kInTheRestaurant, static_cast<Break>(how));
    PlayEvents(GameId::Saywheel, 40, kInQuizzes, static_cast<Break>(how));
  }
}

// ---- the places, by program ----

namespace fs = std::filesystem;

// Buttons in templates, and payments in the code, by folder.
std::map<std::string, int> CountPlaces() {
  static const std::regex kTakes(
      R"re((text="(COLLECT|CLAIM|OPEN|BUY|RETRY|CONTINUE|UNLOCK|TRY AGAIN|SPIN)\b|key="(collect|claim|open|buy|retry|continue|unlock|try_again|spin)_upper"))re");
  static const std::regex kPays(
      R"((->|\.|::)(DebitBalance|Charge|Buy|SpendGems)\(|Add(Gems|Credits)\(-)");
  std::map<std::string, int> places;
  const auto folderOf = [](const fs::path& file) {
    auto part = file.begin();
    if (*part == "content") std::advance(part, 2);
    const fs::path top = *part++;
    return (top / *part).string();
  };
  for (const char* const top : {"content/resources", "economy", "events", "features", "games",
                                "minigames", "social", "words"})
    for (const auto& entry : fs::recursive_directory_iterator(top)) {
      const bool isTemplate = entry.path().extension() == ".xml";
      if (!isTemplate && entry.path().extension() != ".cpp") continue;
      std::ifstream file(entry.path());
      const std::string text(std::istreambuf_iterator<char>(file), {});
      const std::regex& sign = isTemplate ? kTakes : kPays;
      const auto found = std::distance(std::sregex_iterator(text.begin(), text.end(), sign), {});
      if (found > 0) places[folderOf(entry.path())] += static_cast<int>(found);
    }
  return places;
}

// By the prizes of live events, above.
const std::set<std::string> kEventFolders = {
    "events/bingo",       "events/dice",           "events/frame",     "events/keys",
    "events/leaderboard", "events/levelchallenge", "events/season",    "events/spinking",
    "events/trail",       "events/wordhunt",       "games/restaurant", "social/letterbank"};
// Nothing goes through the breaks here yet; whoever adds a row to the table takes its folder out.
const std::set<std::string> kWithoutARow = {"device/review",         "economy/ads",
                                            "economy/golden",        "economy/store",
                                            "economy/subscriptions", "events/bundles",
                                            "events/gifts",          "events/piggy",
                                            "events/piggyraid",      "events/waterfall",
                                            "features/alphabet",     "features/daily",
                                            "features/dailybonus",   "features/dailyquestion",
                                            "features/goals",        "features/library",
                                            "features/moregames",    "features/packs",
                                            "features/pets",         "games/blocks",
                                            "games/pairs",           "games/rescue",
                                            "games/tiles",           "minigames/arrows",
                                            "minigames/jumble",      "minigames/picturequiz",
                                            "minigames/riddles",     "social/account",
                                            "social/clubscreens",    "social/invites",
                                            "social/tournaments",    "ui/menus",
                                            "words/completion",      "words/extra",
                                            "words/hints",           "words/streak"};

TEST(PlacesTest, EachFolderWhereSomethingIsTakenOrPaidIsTriedOrKnownToLackIt) {
  std::set<std::string> tried = kEventFolders;
  for (const WonAndPaidTest::Place& place : WonAndPaidTest::kPlaces) tried.insert(place.folder);
  std::set<std::string> lacking;
  int all = 0;
  for (const auto& [folder, count] : CountPlaces()) {
    all += count;
    std::cout << folder << " " << count << (tried.contains(folder) ? " tried\n" : "\n");
    if (!tried.contains(folder)) lacking.insert(folder);
  }
  std::cout << all << " places\n";
  EXPECT_EQ(lacking, kWithoutARow);
}

}  // namespace

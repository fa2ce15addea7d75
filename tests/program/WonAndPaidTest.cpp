// What is won or paid for is the player's, whatever comes between. The places where something is
// taken or paid are counted by program; a folder that has one either has a row in the table here,
// which every break goes through, or stands among those that still lack one.
//
// The short run tries one break a place. All of them, some minutes:
//
//   build/program_tests --gtest_also_run_disabled_tests --gtest_filter='*Won*'

#include "app/due/Winnings.h"
#include "tests/program/EventPrizes.h"
#include "tests/program/WonAndPaid.h"

#include <filesystem>
#include <fstream>
#include <map>

void WonAndPaidTest::Interrupt(Break how) {
  const bool inLobby = MetaGame().getActiveSceneType() == SceneType::Lobby;
  const auto* const windows = WGWindowManager::Instance();
  switch (how) {
    case Break::kNone:
      return;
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
      Do("wait 2");  // he is back for this
      return;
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

std::string WonAndPaidTest::Play(const Place& place, Break how) {
  Choose(place.game);
  Begin(place.level);
  App::Player()->SetCredits(kCoins);
  App::Player()->SaveState();
  place.win(*this);
  Frames(2);
  Interrupt(how);
  return place.have(*this);
}

namespace {

class WonInEventsTest : public WonAndPaidTest {
 protected:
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
    Kill();  // an open window would still give its prize
    Do("clock +30d");
    Start();
    Things taken;
    for (const WonPrize& prize : Winnings::Abandoned()) Add(prize, taken);
    EXPECT_EQ(taken, owed);
  }
};

// A prize that waits under COLLECT when its event ends: collecting simply collects, and gives the
// same as the notice that comes to those who don't.
class PrizeInSightTest : public WonInEventsTest {
 protected:
  // The balances, and what tracking hears of awards.
  Things GainOf(const std::function<void()>& take) {
    const Player& me = *App::Player();
    const Decimal coins = me.credits();
    const int gems = me.gems(), golden = me.stars();
    Do("tracked");
    take();
    Things gain = {Concat(me.credits() - coins, " coins, ", me.gems() - gems, " gems, ",
                          me.stars() - golden, " golden")};
    for (const Json& fact : Lines("tracked"))
      if (const Json& award = fact["properties"]; award.Has("Source"))
        gain.insert(Concat(award["Source"].Text(), ": ", award["Type"].Text(), " ",
                           award["Amount"].Text(), award["Amount Collected"].Text()));
    return gain;
  }
  void Open(WGEventHandler& event) {
    for (int tries = 0; tries < 3 && !Sees("\"COLLECT\""); ++tries) {
      WGWindowManager::Instance()->CloseAllWindows();
      Wait(0.5);
      tries == 2 ? event.OnMainMenuButtonPressed(true) : event.OnGameSceneBegan();
      Wait(2);
    }
  }
  void CollectAfterTheEnd(GameId game, int level, const std::vector<Won>& events) {
    Choose(game);
    Begin(level);
    for (const auto& [type, win] : events) {
      SCOPED_TRACE(type);
      Do("event " + type);
      WGEventHandler* event = WordGameEventsController::HandlerOf(type);
      win(*event);
      const WonPrize owed = event->Owes();
      Wait(2);
      Open(*event);
      Do("event none");
      Do("event " + type);  // the next run waits for its turn
      Wait(3);
      EXPECT_FALSE(Sees("WGMessagePopup")) << "the notice";
      const Things there = GainOf([this] {
        Tap("\"COLLECT\"");
        Wait(1);
      });
      Wait(6);
      EXPECT_TRUE(Winnings::Abandoned().empty());
      event = WordGameEventsController::HandlerOf(type);
      ASSERT_TRUE(event);
      EXPECT_TRUE(event->Owes().things.empty());
      Do("event none");
      WGWindowManager::Instance()->CloseAllWindows();
      EXPECT_EQ(there, GainOf([&] { Winnings::Pay(owed); }));
    }
  }
};

TEST_F(PrizeInSightTest, IsCollectedThereThoughItsEventEndsAndIsTheSameAsByTheNotice) {
  // These have no such button, or may win a wheel, or wait for the server's result.
  static const std::set<std::string> kOtherwise = {"SpinKing",   "SeasonPass", "SnakesAndLadders",
                                                   "HintMania",  "LetterBank", "CrownClashCvC",
                                                   "Leaderboard"};
  std::vector<Won> inWordGames = kInWordGames;
  std::erase_if(inWordGames, [](const Won& won) { return kOtherwise.contains(won.type); });
  CollectAfterTheEnd(GameId::Lexomire, 110, inWordGames);
  CollectAfterTheEnd(GameId::Saywheel, 40, kInQuizzes);
  CollectAfterTheEnd(GameId::Larderlux, 20, {kInTheRestaurant.front()});
}

class PlaceTest : public WonAndPaidTest, public testing::WithParamInterface<size_t> {
 protected:
  void Try(int how) {
    const Place& place = kPlaces[GetParam()];
    EXPECT_EQ(Play(place, static_cast<Break>(how)), place.expected)
        << "with " << kBreakNames[how] << " between";
  }
};

// The breaks take turns.
TEST_P(PlaceTest, IsHadOnceWhateverComesBetween) {
  Try(1 + static_cast<int>(GetParam()) % (kBreaks - 1));
}
TEST_P(PlaceTest, DISABLED_IsHadOnceThroughEveryBreak) {
  for (int how = 0; how < kBreaks; ++how) Try(how);
}
INSTANTIATE_TEST_SUITE_P(WonAndPaid, PlaceTest,
                         testing::Range(size_t{0}, WonAndPaidTest::kPlaces.size()),
                         [](const auto& place) {
                           return Concat(
                               Replace(WonAndPaidTest::kPlaces[place.param].folder, "/", "_"), "_",
                               place.param);
                         });

TEST_F(WonInEventsTest, WhatEventsOweOutlivesAStartWithoutTheServer) {
  PlayEvents(GameId::Saywheel, 40, kInQuizzes, Break::kOfflineStart);
  PlayEvents(GameId::Larderlux, 20, kInTheRestaurant, Break::kTwoDays);
}
TEST_F(WonInEventsTest, DISABLED_WhatEventsOweOutlivesEveryBreak) {
  for (int how = 1; how < kBreaks; ++how) {
    PlayEvents(GameId::Lexomire, 110, kInWordGames, static_cast<Break>(how));
    PlayEvents(GameId::Groveline, 110, kInTheForest, static_cast<Break>(how));
    PlayEvents(GameId::Larderlux, 20, kInTheRestaurant, static_cast<Break>(how));
    PlayEvents(GameId::Saywheel, 40, kInQuizzes, static_cast<Break>(how));
  }
}

// ---- the places, by program ----

namespace fs = std::filesystem;

int Count(std::string_view text, std::string_view sign) {
  int count = 0;
  for (size_t at = 0; (at = text.find(sign, at)) != text.npos; at += sign.size()) ++count;
  return count;
}

// "COLLECT" and "OPEN BOX", but not "COLLECTIONS".
int ButtonsIn(std::string_view templateText) {
  int buttons = 0;
  for (const char* const word :
       {"COLLECT", "CLAIM", "OPEN", "BUY", "RETRY", "CONTINUE", "UNLOCK", "TRY AGAIN", "SPIN"})
    for (const char* const end : {"\"", " "})
      buttons += Count(templateText, Concat("text=\"", word, end));
  return buttons;
}

int PaymentsIn(std::string_view code) {
  int payments = 0;
  for (const char* const sign :
       {"->DebitBalance(", "CurrencyController::DebitBalance(", ".Charge()", "Checkout::Buy(",
        "RunPurchases::Buy(", ".Buy({", "SpendGems(", "AddGems(-", "AddCredits(-"})
    payments += Count(code, sign);
  return payments;
}

// By folder.
std::map<std::string, int> CountPlaces() {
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
      const int found = isTemplate ? ButtonsIn(text) : PaymentsIn(text);
      if (found > 0) places[folderOf(entry.path())] += found;
    }
  return places;
}

// By the prizes of live events, above.
const std::set<std::string> kEventFolders = {
    "events/bingo",       "events/dice",           "events/frame",     "events/keys",
    "events/leaderboard", "events/levelchallenge", "events/season",    "events/spinking",
    "events/trail",       "events/wordhunt",       "games/restaurant", "social/letterbank"};
// Buttons to continue that only lead on, and what no game of ours sells or fills: the golden
// multiplier, and the chest of extra words.
const std::set<std::string> kNothingToHave = {"minigames/arrows", "ui/menus",    "ui/saves",
                                              "words/completion", "words/extra", "words/streak"};
// They sell their hints as the word jumble does, which has a row.
const std::set<std::string> kAsInTheFrame = {"minigames/jumble", "minigames/picturequiz",
                                             "minigames/riddles"};
// Nothing goes through the breaks here yet; whoever adds a row to the table takes its folder out.
const std::set<std::string> kWithoutARow = {};

TEST(PlacesTest, EachFolderWhereSomethingIsTakenOrPaidIsTriedOrKnownToLackIt) {
  std::set<std::string> tried = kEventFolders;
  for (const auto& more : {kNothingToHave, kAsInTheFrame}) tried.insert(more.begin(), more.end());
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

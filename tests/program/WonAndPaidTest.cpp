// What is won or paid for is the player's, whatever comes between. The places where something is
// taken or paid are counted by program; a folder that has one also has a row in the file
// ForProgram.cpp among its own tests, and every break goes through it.
//
// The short run tries one break a place. All of them, some minutes:
//
//   build/program_tests --gtest_also_run_disabled_tests --gtest_filter='*Won*'

#include "app/GameTypes.h"
#include "app/due/Winnings.h"
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "engine/play/Settings.h"
#include "engine/scene/Scenes.h"
#include "events/frame/LiveEvent.h"
#include "tests/program/WonAndPaid.h"
#include "tests/program/WonEvent.h"
#include "words/board/LineWord.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <set>

// Comes between winning and having. Each break but the first gives the game time to settle, so
// that the caller can go straight on to take what is owed.
void WonAndPaidTest::Interrupt(Break how) {
  const bool inLobby = MetaGame().getActiveSceneType() == SceneType::Lobby;
  const auto* const windows = WGWindowManager::Instance();
  switch (how) {
    case Break::kNone:
      return;
    case Break::kKill:
      return ComeBack();
    case Break::kBack:
      // Back is pressed only where there is something to go back from: outside the lobby, or with
      // a window open. The window manager may not be there yet, hence the check.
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
    // The server has to be gone before the start, so that the start itself does without it. It
    // returns only after four seconds, when the game is already running.
    case Break::kOfflineStart:
      Kill();
      Do("offline on");
      Start();
      Wait(4);
      Do("offline off");
      return PassOtherWindows();
  }
}

// Tried again until the tap succeeds. Each time one window that lies in the way is closed, so
// several offers in a row are put away one by one. A window that isn't active in the tree is left
// alone.
void WonAndPaidTest::TapIn(std::string_view window, std::string_view button) {
  Until([&] {
    const SceneObject* const shown = WGWindowManager::Instance()->CurrentWindow();
    if (shown && shown->activeInTree() && shown->name() != window)
      WGWindowManager::Instance()->CloseCurrentWindow();
    return Sees(window) && Does(Concat("tap ", button));
  });
}

std::string WonAndPaidTest::CollectIn(std::string_view window, std::string_view button) {
  // If the button is still in sight it is tapped where it is; after a break that closed its
  // window, the way leads through the lobby. The gain is counted from kCoins, so it holds all
  // coins won or spent since the row began: 1250 coins are a gain of 250.
  if (!Sees(button)) {
    GoTo(SceneType::Lobby);
    Open(window);
  }
  Tap(button);
  Wait(1);
  return Gain();
}

void WonAndPaidTest::Pay(std::string_view button) {
  // Must come before the tap, so that the payment stays open and a break can fall between it and
  // Settle.
  Do("pay pending");
  Tap(button);
  Wait(2);
}

std::string WonAndPaidTest::Settle() {
  Do("pay settle");
  Wait(3);
  return Gain();
}

// Where he pays, he does so on both.
void WonAndPaidTest::TakeOnTwoDevices(const std::function<void()>& take) {
  // A balance may be kept as a whole number or as a text, and the sum finds it in either.
  const auto balance = [](const Json& save, std::string_view name) {
    return save["whole"][name].Decimal() + save["texts"][name].Decimal();
  };
  // What was won has to be saved and to outlive a new start, as the state read after it is the
  // last that both devices share.
  Frames(2);
  ComeBack();
  const Json before = WholePlayer::Save();
  take();
  Frames(2);
  const Json phone = WholePlayer::Save();
  // This device now becomes the second one. The game is off meanwhile, so that it can't write over
  // what is put back. What belongs to a device stays, except the ledger's name for it: with the
  // same name, both takings would seem to come from one device.
  Kill();
  for (const std::string& key : Settings::store().Keys())
    if (!WholePlayer::IsOfDevice(key) || key == "ledger_device") Prefs::DeleteKey(key);
  WholePlayer::PutBack(before);
  Start();
  PassOtherWindows();
  take();
  Frames(2);
  const Json both = JoinedSave::Of(phone, WholePlayer::Save(), MetaGame().BuildsWith());
  // Taken twice, it would add up. If both begin with 1000 and take 250, each has 1250, and so must
  // the joined save; 1500 would be the prize paid twice. It may be less, where something was paid
  // on both.
  for (const auto& [name, reward, good] : Ledger::kBalances)
    EXPECT_LE(balance(both, name), balance(phone, name)) << name;
}

std::string WonAndPaidTest::LettersShown() {
  int letters = 0;
  for (const LineWord* const line : Scenes::FindAll<LineWord>()) letters += line->numLettersFound();
  return ToText(letters);
}

namespace {

class WonInEventsTest : public WonAndPaidTest {
 protected:
  using Things = std::multiset<std::string>;
  // One entry for each thing, with its source. In a multiset the order doesn't matter, but the
  // same prize given twice differs from one given once.
  static void Add(const WonPrize& prize, Things& to) {
    for (const auto& [type, amount] : prize.things)
      to.insert(Concat(prize.source, ": ", amount, " ", type));
  }
  // All events at once. Gives what they owe.
  Things WinEvents(GameId game, int level) {
    Choose(game);
    Begin(level);
    if (game == GameId::Groveline) Do(R"(forest {"forest": 6})");
    std::vector<WonEventRow> events = WonEvent::In(game);
    // These are left out before anything is started, so they count neither as won nor as owed.
    std::erase_if(events, [](const auto& won) { return won.comes == WonEvent::Comes::kAnew; });
    Things owed;
    // All are started before the first is won, so that each is won while the others run.
    for (const WonEventRow& won : events) Do("event " + won.type);
    for (const WonEventRow& won : events) {
      WGEventHandler* const event = WordGameEventsController::HandlerOf(won.type);
      if (!event) {
        ADD_FAILURE() << won.type;
        continue;
      }
      won.win(*event);
      Add(event->Owes(), owed);
    }
    Prefs::SetInt("saves", 1);
    Frame();
    return owed;
  }
  // Whatever comes between, their end brings it.
  void PlayEvents(GameId game, int level, Break how) {
    SCOPED_TRACE(kBreakNames[static_cast<int>(how)]);
    const Things owed = WinEvents(game, level);
    Interrupt(how);
    // The order matters: the events end, the game stops, and the clock moves on while it is off.
    // The next start then finds prizes whose events are long over, and they must be just those
    // owed, none lost and none double.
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
    // The player is held by reference across take, so take must not start the game anew.
    const Player& me = *App::Player();
    const Decimal coins = me.credits();
    const int gems = me.gems(), golden = me.stars();
    // Puts earlier facts out of the way, so that those read below come from take alone.
    Do("tracked");
    take();
    Things gain = {Concat(me.credits() - coins, " coins, ", me.gems() - gems, " gems, ",
                          me.stars() - golden, " golden")};
    // Only facts with a source are awards; whatever else was tracked meanwhile is passed over.
    for (const Json& fact : Lines("tracked"))
      if (const Json& award = fact["properties"]; award.Has("Source"))
        gain.insert(Concat(award["Source"].Text(), ": ", award["Type"].Text(), " ",
                           award["Amount"].Text(), award["Amount Collected"].Text()));
    return gain;
  }
  void Open(WGEventHandler& event) {
    // Does nothing if the button is in sight already. The first two tries let the event open its
    // window by itself as a level begins, the last goes by its button in the menu.
    for (int tries = 0; tries < 3 && !Sees("\"COLLECT\""); ++tries) {
      WGWindowManager::Instance()->CloseAllWindows();
      Wait(0.5);
      tries == 2 ? event.OnMainMenuButtonPressed(true) : event.OnGameSceneBegan();
      Wait(2);
    }
  }
  void CollectAfterTheEnd(GameId game, int level) {
    Choose(game);
    Begin(level);
    for (const auto& [folder, wonIn, type, win, comes] : WonEvent::In(game)) {
      if (comes != WonEvent::Comes::kUnderCollect) continue;
      SCOPED_TRACE(type);
      Do("event " + type);
      WGEventHandler* event = WordGameEventsController::HandlerOf(type);
      win(*event);
      // A copy, since the handler goes with its event, and this is paid out again below to
      // compare.
      const WonPrize owed = event->Owes();
      Wait(2);
      Open(*event);
      // The event ends while its window is still open, and a new run of the same type begins
      // behind it. The prize must neither turn into a notice nor pass to the new run.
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
      // Asked for again, as the pointer from above belongs to the run that ended.
      event = WordGameEventsController::HandlerOf(type);
      ASSERT_TRUE(event);
      EXPECT_TRUE(event->Owes().things.empty());
      Do("event none");
      WGWindowManager::Instance()->CloseAllWindows();
      // The same prize paid the way the notice does it. Events and windows are gone by now, so
      // nothing else can add to the gain; coins, gems, golden and tracked awards must all agree.
      EXPECT_EQ(there, GainOf([&] { Winnings::Pay(owed); }));
    }
  }
};

TEST_F(PrizeInSightTest, IsCollectedThereThoughItsEventEndsAndIsTheSameAsByTheNotice) {
  CollectAfterTheEnd(GameId::Lexomire, 110);
  CollectAfterTheEnd(GameId::Saywheel, 40);
  CollectAfterTheEnd(GameId::Larderlux, 20);
}

// The two sets must be equal, so it also fails for a type that is won by a test but isn't marked
// as one that may owe.
TEST_F(WonInEventsTest, EachThatMayOweSomethingIsWonByATest) {
  std::set<std::string> won, owing;
  for (const WonEventRow& event : WonEvent::All()) won.insert(event.type);
  for (const GameId game : GameTypes::All()) {
    Choose(game);
    for (const EventKind& kind : EventKinds::All())
      if (kind.mayOwe) owing.emplace(kind.type);
  }
  EXPECT_EQ(owing, won) << "each needs a WonEvent in the folder of its tests";
}

// The parameter is the number of a row in WonPlace::All().
class PlaceTest : public WonAndPaidTest, public testing::WithParamInterface<size_t> {
 protected:
  const WonPlaceRow place_ = WonPlace::All()[GetParam()];

  void Try(Break how) {
    Choose(place_.game);
    Begin(place_.level);
    // Gain counts from kCoins, so the player must have exactly that before the row wins or pays.
    // It is saved at once, or a kill could bring back another balance.
    App::Player()->SetCredits(kCoins);
    App::Player()->SaveState();
    place_.win(*this);
    // Two frames are all the time there is to save what was won before the break comes.
    Frames(2);
    Interrupt(how);
    EXPECT_EQ(place_.have(*this), place_.expected)
        << "with " << kBreakNames[static_cast<int>(how)] << " between";
  }
};

TEST_P(PlaceTest, IsHadOnceWhateverComesBetween) {
  Try(place_.between);
}
TEST_P(PlaceTest, DISABLED_IsHadOnceThroughEveryBreak) {
  // Each break begins from a new player state of a thousand coins. A new Break needs kBreaks and
  // its name raised with it, or it is not tried here.
  for (int how = 0; how < kBreaks; ++how) Try(static_cast<Break>(how));
}
TEST_P(PlaceTest, IsHadOnceThoughHeTakesItOnTwoDevices) {
  if (place_.folder == "economy/subscriptions") GTEST_SKIP() << "the server offers it once";
  Choose(place_.game);
  Begin(place_.level);
  App::Player()->SetCredits(kCoins);
  App::Player()->SaveState();
  place_.win(*this);
  // What have tells is not compared here; the balances of the joined save decide.
  TakeOnTwoDevices([this] { place_.have(*this); });
}
// He is offered a gift on the second one, too, as that has not heard of the first.
TEST_F(WonAndPaidTest, AGiftIsHadOnceThoughHeEarnsItOnTwoDevices) {
  const std::set<std::string> gifts{"device/review", "features/moregames", "social/account"};
  for (const WonPlaceRow& place : WonPlace::All()) {
    if (!gifts.contains(place.folder)) continue;
    SCOPED_TRACE(place.folder);
    Choose(place.game);
    Begin(place.level);
    // Winning is part of what is repeated here, unlike in the test above, where both devices share
    // something already won. Gain plays no part, so the coins needn't be set.
    TakeOnTwoDevices([&] {
      place.win(*this);
      place.have(*this);
    });
  }
}

// GoogleTest asks for the range only when it is initialised, after the static objects of all files
// have been made.
INSTANTIATE_TEST_SUITE_P(WonAndPaid, PlaceTest, testing::Range(size_t{0}, WonPlace::All().size()),
                         [](const auto& place) {
                           // A test's name can't hold a slash. The number tells rows of one folder
                           // apart: row 3 of economy/subscriptions becomes
                           // economy_subscriptions_3.
                           const std::string folder = WonPlace::All()[place.param].folder;
                           return Concat(Replace(folder, "/", "_"), "_", place.param);
                         });

TEST_F(WonInEventsTest, WhatEventsOweIsHadOnceThoughHeTakesItOnTwoDevices) {
  for (const auto& [game, level] : {std::pair(GameId::Lexomire, 110),
                                    {GameId::Groveline, 110},
                                    {GameId::Saywheel, 40},
                                    {GameId::Larderlux, 20},
                                    {GameId::Quizline, 40}}) {
    WinEvents(game, level);
    // The events are over before the devices part, so each finds the prizes waiting as abandoned.
    // The second must find them too, as it is set back to the time before the first took them.
    Do("event none");
    Do("clock +30d");
    TakeOnTwoDevices([this] {
      EXPECT_FALSE(Winnings::Abandoned().empty());
      TakeWon();
    });
  }
}
TEST_F(WonInEventsTest, WhatEventsOweOutlivesAStartWithoutTheServer) {
  PlayEvents(GameId::Saywheel, 40, Break::kOfflineStart);
  PlayEvents(GameId::Larderlux, 20, Break::kTwoDays);
}
TEST_F(WonInEventsTest, DISABLED_WhatEventsOweOutlivesEveryBreak) {
  // From 1, as 0 is no break at all.
  for (int how = 1; how < kBreaks; ++how) {
    PlayEvents(GameId::Lexomire, 110, static_cast<Break>(how));
    PlayEvents(GameId::Groveline, 110, static_cast<Break>(how));
    PlayEvents(GameId::Larderlux, 20, static_cast<Break>(how));
    PlayEvents(GameId::Saywheel, 40, static_cast<Break>(how));
  }
}

// ---- the places, by program ----

namespace fs = std::filesystem;

// Finds that don't overlap. The sign must not be empty, or the search would never move on.
int Count(std::string_view text, std::string_view sign) {
  int count = 0;
  for (size_t at = 0; (at = text.find(sign, at)) != text.npos; at += sign.size()) ++count;
  return count;
}

// "COLLECT" and "OPEN BOX", but not "COLLECTIONS".
int ButtonsIn(std::string_view templateText) {
  // The word has to begin the text, and a quote or a space has to follow. So text="OPEN BOX"
  // counts, but text="TAP TO OPEN" doesn't.
  int buttons = 0;
  for (const char* const word :
       {"COLLECT", "CLAIM", "OPEN", "BUY", "RETRY", "CONTINUE", "UNLOCK", "TRY AGAIN", "SPIN"})
    for (const char* const end : {"\"", " "})
      buttons += Count(templateText, Concat("text=\"", word, end));
  return buttons;
}

int PaymentsIn(std::string_view code) {
  // A plain search, which also counts declarations and longer names with the same end. It serves
  // to tell folders with payments from those without, not to give an exact number.
  return Count(code, "Charge(") + Count(code, "Buy(");
}

// By folder.
std::map<std::string, int> CountPlaces() {
  std::map<std::string, int> places;
  // The first two folders, with content/resources left off, so that a feature's templates and its
  // code count together: content/resources/economy/shop/Shop.xml and economy/shop/Shop.cpp both
  // give economy/shop.
  const auto folderOf = [](const fs::path& file) {
    auto part = file.begin();
    if (*part == "content") std::advance(part, 2);
    const fs::path top = *part++;
    return (top / *part).string();
  };
  // These paths are relative, so the tests must run from the top folder of the sources; a folder
  // that isn't found there ends the count with an exception.
  for (const char* const top : {"content/resources", "economy", "events", "features", "games",
                                "minigames", "social", "words"})
    for (const auto& entry : fs::recursive_directory_iterator(top)) {
      const bool isTemplate = entry.path().extension() == ".xml";
      if (!isTemplate && entry.path().extension() != ".cpp") continue;
      std::ifstream file(entry.path());
      const std::string text(std::istreambuf_iterator<char>(file), {});
      const int found = isTemplate ? ButtonsIn(text) : PaymentsIn(text);
      // Folders without a find are not entered, so each one in the map needs an answer.
      if (found > 0) places[folderOf(entry.path())] += found;
    }
  return places;
}

TEST(PlacesTest, EachFolderWhereSomethingIsTakenOrPaidIsTriedOrKnownToLackIt) {
  std::set<std::string> tried;
  // A folder is settled by any of three rows: a place, an event, or the statement that it has
  // nothing to try. A row for a folder where nothing is counted does no harm.
  for (const WonPlaceRow& place : WonPlace::All()) tried.insert(place.folder);
  for (const WonEventRow& event : WonEvent::All()) tried.insert(event.folder);
  for (const NoWonPlaceRow& place : NoWonPlace::All()) tried.insert(place.folder);
  std::set<std::string> lacking;
  int all = 0;
  for (const auto& [folder, count] : CountPlaces()) {
    all += count;
    std::cout << folder << " " << count << (tried.contains(folder) ? " tried\n" : "\n");
    if (!tried.contains(folder)) lacking.insert(folder);
  }
  std::cout << all << " places\n";
  // Compared with an empty set, not just asked for its size, so that a failure names the folders.
  EXPECT_EQ(lacking, std::set<std::string>());
}

}  // namespace

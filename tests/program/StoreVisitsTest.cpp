// Who lacks the coins or gems for something is sent to a sale, or to the store. However that ends,
// he stands again where he was, and what he wanted can be had. The places are counted by program:
// each folder that sends there has a row, in ForProgram.cpp among its own tests.
//
// The short run tries one end a place. All of them, some minutes:
//
//   build/program_tests --gtest_also_run_disabled_tests --gtest_filter='*StoreVisits*'

#include "app/NotificationCenter.h"
#include "economy/store/WGStoreItem.h"
#include "engine/play/Sight.h"
#include "engine/scene/Scenes.h"
#include "tests/program/StoreVisits.h"
#include "tests/support/GetOn.h"

#include <filesystem>
#include <fstream>
#include <set>

namespace {

// Takes a player to each registered place that sells something, empties his purse there, follows
// the way to the sale or the store, ends the visit in one of six manners and checks that he can
// buy what he wanted, once. The rows come from WayToStore, and a test's parameter is the index of
// a row. Try does the whole visit and gives back what went wrong as text, empty if nothing did;
// Expect prints and checks that. A last test reads the source folders and demands a row for each
// one that sends players to the store.
class StoreVisitsTest : public StoreVisitor, public testing::WithParamInterface<size_t> {
 protected:
  // The count and the order of the names must follow StoreVisitor::End, because the numbers from 0
  // to 5 are cast to an End and an End is cast back to index the names.
  static constexpr int kEnds = 6;
  static constexpr const char* kEndNames[kEnds] = {"the sale bought", "a pack bought", "closed",
                                                   "cancelled",       "pending",       "offline"};
  static constexpr const char* kSale = "WGWaterfallSalePopup";

  // Coins are set outright, but gems can only be added here, so the difference is passed: from 30
  // gems to 1000 it is 970, and to 0 it is -30.
  static void SetWealth(int coins, int gems) {
    App::Player()->SetCredits(coins);
    App::Player()->AddGems(gems - App::Player()->gems(), "Not Tracked");
  }
  // One sum of both, so that Try sees a price being paid without knowing whether it is in coins or
  // in gems.
  static Decimal Wealth() { return App::Player()->credits() + App::Player()->gems(); }

  // The outcome of the payment is set before the tap that starts it. An End other than cancelled
  // or pending pays, and whether a sale or a pack is bought depends on what is on the screen.
  void BuyIn(End end) {
    const char* const outcome = end == End::kCancelled ? "cancel"
                                : end == End::kPending ? "pending"
                                                       : "buy";
    Do(Concat("pay ", outcome));
    if (Sees(kSale))
      Tap(Concat(kSale, "/Card/Buy"));
    else
      Scenes::FindFirst<WGStoreItem>()->HandleConnectionClick(true);
    for (int answers = 0; answers < 3; ++answers) {
      Do("idle");
      Wait(0.3);
    }
  }
  // What keeps a finger from it, or nothing.
  static std::string Obstacle(const std::string& button) {
    const Sight sight;
    const Sight::Seen* const found = sight.Find(button);
    return found ? sight.Touch(found->object).obstacle : Concat("there is no ", button);
  }
  static std::vector<std::string> Shown() {
    std::vector<std::string> windows;
    for (const KVQWindow* const window : Scenes::FindAll<KVQWindow>())
      windows.push_back(window->object()->name());
    return windows;
  }
  static bool CanTap(const std::string& button) { return Obstacle(button).empty(); }
  // Until the button can be tapped again, by closing what is in between.
  bool ComeBackTo(const std::string& button) {
    // The store is closed if it is there, else whatever is in front is passed with "on". Giving
    // back false makes Until look again after the pause.
    return Until([&] {
      if (CanTap(button)) return true;
      if (!Does("tap CloseStore")) Does("on");
      Wait(0.6);
      return false;
    });
  }

  // What is wrong, or nothing.
  std::string Try(const WayToStoreRow& place, End end) {
    Choose(place.game);
    Begin(place.level);
    Do(R"(knob word_gameplay.db_ftux {"lvl": 1000000})");  // no daily bonus comes in between
    SetWealth(100000, 1000);
    button = place.button;
    place.stand(*this);
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnHintUsed");
    // He is still rich here, so a button that cannot be reached now is a matter of the row and not
    // of the visit.
    if (!Until([&] { return CanTap(button); }))
      return Concat(Obstacle(button), " among ", Join(Shown(), ", "));
    Wait(1);
    SetWealth(0, 0);
    // Only now, as the place itself had to be reached with a connection.
    if (end == End::kOffline) Do("offline on");
    Tap(button);
    if (!Until([] {
          return Sees(kSale) || Sees("CloseStore") || Sees("WGMessagePopup") ||
                 Sees("LeaguesError_Window");
        }))
      return Concat("no store comes, but ", Join(Shown(), ", "));
    Wait(1);
    const bool sale = Sees(kSale);
    if (sale && place.forGems) return "who lacks gems is offered coins";
    // A sale stands in front of the store, so it is closed first and the store awaited before a
    // pack can be bought.
    if (end == End::kPackBought && sale) Tap(Concat(kSale, "/Card/Close"));
    if (end == End::kPackBought) Until([] { return Sees("CloseStore"); });
    if (end != End::kClosed && end != End::kOffline) BuyIn(end);
    // A paid sale has to lead back by itself, so this is asked before ComeBackTo closes anything.
    // If no sale came, a pack was bought instead and the question is left out.
    if (end == End::kSaleBought && sale && !Until([&] { return CanTap(button); }))
      return Concat("the sale is paid for, and ", Obstacle(button));
    const bool back = ComeBackTo(button);
    // Before the return below, so that a failed visit does not leave the program offline for the
    // next end.
    if (end == End::kOffline) Do("offline off");
    if (!back) return Concat("he is not where he was: ", Obstacle(button));
    SetWealth(100000, 1000);
    const Decimal before = Wealth();
    Wait(1);
    const Sight sight;
    // The place is worked out once and tapped twice, since the button may be covered or gone after
    // the first tap. With 101000 in all and a price of 300, 100700 must still be there after the
    // second.
    const Vec2 finger = sight.Touch(sight.Find(button)->object).place;
    Tap(finger);
    if (!Until([&] { return Wealth() < before; })) return "it cannot be had any more";
    const Decimal after = Wealth();
    Tap(finger);
    Wait(1);
    return Wealth() < after ? "a double tap pays twice" : "";
  }
  void Expect(End end) {
    const WayToStoreRow place = WayToStore::All()[GetParam()];
    const std::string wrong = Try(place, end);
    std::cout << place.folder << ", " << button << ", " << kEndNames[static_cast<int>(end)] << ": "
              << (wrong.empty() ? "goes on" : wrong) << "\n";
    EXPECT_EQ(wrong, "");
  }
};

TEST_P(StoreVisitsTest, LeadBackToWhatWasToBeBought) {
  Expect(WayToStore::All()[GetParam()].end);
}
TEST_P(StoreVisitsTest, DISABLED_LeadBackHoweverTheyEnd) {
  for (int end = 0; end < kEnds; ++end) Expect(static_cast<End>(end));
}
// Test names may hold only letters, digits and underscores, hence the replaced slashes; the index
// keeps two rows of one folder apart.
INSTANTIATE_TEST_SUITE_P(, StoreVisitsTest, testing::Range(size_t{0}, WayToStore::All().size()),
                         [](const auto& place) {
                           const std::string folder = WayToStore::All()[place.param].folder;
                           return Concat(Replace(folder, "/", "_"), "_", place.param);
                         });

// ---- the folders, by program ----

TEST(StoreDoorsTest, EachFolderThatSendsThePlayerToTheStoreIsTried) {
  namespace fs = std::filesystem;
  std::set<std::string> tried;
  for (const WayToStoreRow& place : WayToStore::All()) tried.insert(place.folder);
  for (const NoWayToStoreRow& place : NoWayToStore::All()) tried.insert(place.folder);
  for (const char* const top :
       {"economy", "events", "features", "games", "minigames", "social", "words"})
    for (const auto& entry : fs::recursive_directory_iterator(top)) {
      if (entry.path().extension() != ".cpp") continue;
      std::ifstream file(entry.path());
      const std::string text(std::istreambuf_iterator<char>(file), {});
      const bool sends = Contains(text, "WGStoreProxy::Open(") ||
                         Contains(text, "WGStoreProxy::Charge(") ||
                         Contains(text, "WGStoreProxy::Affords(") || Contains(text, "->ShowStore(");
      auto part = entry.path().begin();
      // The first two parts of the path make the key: events/race/Race.cpp is looked up as
      // events/race. The tops are relative, so the test has to run where these folders are.
      const fs::path folder = *part++;
      if (sends) {
        EXPECT_TRUE(tried.contains((folder / *part).string())) << entry.path();
      }
    }
}

}  // namespace

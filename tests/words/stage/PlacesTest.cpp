// What features put into the places of lobby and level.

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "tests/support/GameTest.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/stage/StageEntry.h"

#include <span>

namespace {

// An entry source whose state a test sets by hand, and which counts the taps that get through to
// it.
struct Told : EntrySource {
  EntryState state;
  int taps = 0;

  EntryState State() const override { return state; }
};
DESCRIBE(Told, EntrySource) {}

class PlacesTest : public GameTest {
 protected:
  PlacesTest() {
    MetaGame().SetPlayerLevel(60);  // past the tutorials
    App::getGameEcon()->adsControlPopupLevel = -1;
  }

  // Without the entries of the real features.
  void EnterEmptyLobby() {
    Enter(SceneType::Lobby);
    for (StageEntry* const entry : Scenes::FindAll<StageEntry>(true)) entry->object()->Destroy();
    Wait(0.5);
  }

  // The name is given to both the object and its title, so RectOf can find the entry and Text can
  // read it. The reference stays good as long as the entry lives; changing its state later is how
  // tests hide or alter an entry.
  static Told& Fill(const char* place, const char* piece, const char* name, EntryState state = {}) {
    SceneObject* const entry =
        Resources::Make(Concat("ui/stage/", piece), Scenes::FindObject(place));
    entry->SetName(name);
    entry->Get<StageEntry>()->title->SetText(name);
    Told* const told = entry->Add<Told>();
    told->state = std::move(state);
    entry->Get<Button>()->clicked.Add(told, [told] { ++told->taps; });
    return *told;
  }
  static Rect RectOf(const char* name) { return Scenes::FindObject(name)->worldRect(); }
};

TEST_F(PlacesTest, AHiddenEntryGivesItsPlaceUpAndTheRestGoToTheMenu) {
  EnterEmptyLobby();
  EXPECT_FALSE(Sees("Glass") || Sees("Shelf")) << "nothing stands on them";
  Told& first = Fill("RailLeft", "railEntry", "One", {.badge = "7"});
  Fill("RailLeft", "railEntry", "Two", {.timeLeft = TimeSpan::FromMinutes(192)});
  Fill("RailLeft", "railEntry", "Three");
  const Told& fourth = Fill("RailLeft", "railEntry", "Four");
  // Kept out of the menu, so when the rail has no room for it, it shows nowhere.
  Fill("RailLeft", "railEntry", "Five").Get<StageEntry>()->overflowsToMenu = false;
  Wait(1);
  // Three of the five entries fit on the rail, and the 192 minutes read as 3 hours and 12 minutes.
  EXPECT_EQ(Text("RailLeft"), "One 7 3h 12m Two Three");
  const Rect top = RectOf("One");

  Tap("Menu");
  Wait(1);
  // The menu writes titles in capitals. "Five" opted out of it, and "One" still has its place on
  // the rail.
  EXPECT_FALSE(Sees("\"FIVE\"") || Sees("\"ONE\""));
  Tap("\"FOUR\"");
  Wait(1);
  // A tap in the menu must reach the button of the entry itself.
  EXPECT_EQ(fourth.taps, 1);

  first.state.hidden = true;
  Wait(1);
  // With "One" hidden, "Four" comes back from the menu, and "Two" moves to exactly where "One"
  // stood.
  EXPECT_EQ(Text("RailLeft"), "3h 12m Two Three Four");
  EXPECT_EQ(RectOf("Two"), top);
}

TEST_F(PlacesTest, OfAGroupTheOneThatEndsSoonestShows) {
  EnterEmptyLobby();
  // Entries with the same group share one place. An offer without a time left never ends, so it
  // comes behind those that do.
  const auto offer = [](const char* name, std::optional<TimeSpan> left) -> Told& {
    Told& told = Fill("RailRight", "railEntry", name, {.timeLeft = left});
    told.Get<StageEntry>()->group = "Offer";
    return told;
  };
  offer("Always", std::nullopt);
  offer("Starter", TimeSpan::FromHours(50));
  Told& sale = offer("Sale", TimeSpan::FromSeconds(75));
  Wait(1);
  // 75 seconds are 1m 15s, the shortest of the three. Once that offer is hidden, the next to end
  // is the one with 50 hours, shown as 2d 2h.
  EXPECT_EQ(Text("RailRight"), "1m 15s Sale");
  sale.state.hidden = true;
  Wait(1);
  EXPECT_EQ(Text("RailRight"), "2d 2h Starter");
}

TEST_F(PlacesTest, ALockedEntryIsGreyAndOnlyTellsItsLevel) {
  EnterEmptyLobby();
  const Told& pets = Fill("Dock", "dockEntry", "Pets", {.unlockLevel = 61, .badge = "!"});
  Fill("Cards", "card", "Daily", {.unlockLevel = 61});
  // Grey has nearly equal channels, so the gap between the largest and the smallest tells colour
  // from grey: (200, 120, 40) gives 160 and counts, (128, 128, 128) gives 0 and does not.
  const auto colourful = [] {
    const Rgba pixel = PixelAt(RectOf("Pets").centre() + Vec2{0, 10});
    return std::max({pixel.r, pixel.g, pixel.b}) - std::min({pixel.r, pixel.g, pixel.b}) > 50;
  };
  Wait(1);
  EXPECT_TRUE(Sees("Padlock"));
  EXPECT_FALSE(Sees("Badge") || colourful());
  Tap(RectOf("Pets").centre());
  Wait(0.5);
  EXPECT_EQ(Text("DynamicToolTip"), "Unlocks at level 61");
  EXPECT_EQ(Text("Cards"), "Daily Unlocks at level 61") << "a card has room for it";
  EXPECT_EQ(pets.taps, 0);

  MetaGame().SetPlayerLevel(61);
  // Long enough for the tip to go as well, not just for the entries to open.
  Wait(4);
  EXPECT_FALSE(Sees("Padlock") || Sees("DynamicToolTip"));
  EXPECT_TRUE(Sees("Badge") && colourful());
  EXPECT_EQ(Text("Cards"), "Daily");
  Tap("Pets");
  EXPECT_EQ(pets.taps, 1);
}

TEST_F(PlacesTest, ATipCoversNoOtherEntry) {
  EnterEmptyLobby();
  const struct {
    const char *place, *piece;
    std::vector<const char*> names;
  } entries[] = {{"RailLeft", "railEntry", {"One", "Two", "Three"}},
                 {"Cards", "card", {"Four", "Five"}},
                 {"Dock", "dockEntry", {"Six", "Seven", "Eight"}}};
  // "Play" shows no tip here, so the loop below skips it, but no tip may cover it either.
  std::vector<const char*> all = {"Play"};
  for (const auto& [place, piece, names] : entries)
    for (const char* const name : names) {
      Fill(place, piece, name, {.unlockLevel = 1000});
      all.push_back(name);
    }
  Wait(1);
  for (const char* const told : std::span(all).subspan(1)) {
    Scenes::FindObject(told)->Get<StageEntry>()->ShowToolTip("A LONG TIP\nOF TWO LINES!");
    Wait(0.2);
    const Rect tip = Scenes::FindAll<ToolTipBubble>().front()->box->worldRect();
    // Both names come from the same list, so comparing the pointers is enough to leave out the
    // entry's own place.
    for (const char* const other : all)
      EXPECT_TRUE(other == told || !tip.Overlaps(RectOf(other))) << told << " over " << other;
    // The tip has to be gone before the next one, since front() takes the first bubble it finds.
    Wait(4);
  }
}

TEST_F(PlacesTest, TheBoardGivesWayToABanner) {
  Enter(SceneType::Game);
  Wait(2);
  const Rect tall = RectOf("Panel");
  SceneObject* const banner = Resources::Make("ui/panel", Scenes::FindObject("Banner"));
  Wait(1);
  const Rect low = RectOf("Panel");
  EXPECT_LT(low.h, tall.h - 100);
  EXPECT_GT(RectOf("Lines").bottom(), low.bottom());
  EXPECT_GT(RectOf("WheelSide").bottom(), RectOf("Banner").top());
  // Switching the banner off is enough, without destroying it, for the panel to get back its exact
  // former size.
  banner->SetActive(false);
  Wait(1);
  EXPECT_EQ(RectOf("Panel"), tall);
}

}  // namespace

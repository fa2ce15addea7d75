/*
 * Opens the menu popup and checks which entries its rows hold for a player, where a tap leads and
 * which window comes back afterwards. A feature entry and a help door registered here stand in for
 * other features; they read `books` and write `visited`, which the tests share and the fixture
 * clears. The later tests leave the menu itself and follow single buttons to the windows they
 * open.
 */
#include "app/NotificationCenter.h"
#include "common/lists/PanelryPageDisplay.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "tests/ui/popups/PopupTest.h"
#include "ui/menus/ButtonWindowToggle.h"
#include "ui/menus/DailyChallengeShortcut.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGConnectionlessPopupButton.h"
#include "ui/menus/WGHowToPlayPopup.h"
#include "ui/menus/WGMenuPopup.h"
#include "ui/menus/settings/WGLanguageSelectPopup.h"
#include "ui/popups/WGRecommendPopup.h"
#include "ui/popups/WGStarsInfoPopup.h"
#include "ui/windows/Doors.h"

namespace {

// Screens that other features would bring.
std::string visited;
// How many entries the library below adds. It is read whenever the menu asks for them, so it must
// be set before the menu opens.
int books = 0;
// The entry notes its visit and closes the menu by itself, unlike the menu's own entries, after
// which the menu returns.
const FeatureMenuEntry library(kAllGames, FeatureMenuEntry::BookRewards, [](WGFeatureMenu& menu) {
  const auto open = [&menu] {
    visited += "library ";
    menu.Close();
  };
  for (int i = 0; i < books; ++i)
    menu.getNewItem()->Setup(
        {.onClickAction = {&menu, open}, .enabled = true, .featureNameText = "Library"});
});
const Door help(kAllGames, "WGHelpMenuPopup",
                [](const Visit& visit) { visit.Show<WGStarsInfoPopup>(); });

// What the hook for the current challenge answers. A test changes it in place, and the menu sees
// that when it next asks.
DailyChallengeNow challenge;

// The globals and hooks outlive a test, so they are reset before and after each one, or the
// entries of one test would show up in the menu of the next.
class MenuTest : public PopupTest {
 protected:
  MenuTest() {
    visited.clear();
    books = 0;
  }
  ~MenuTest() override {
    books = 0;
    DailyChallengeHooks::Get() = {};
  }

  // "Home Settings, Quit": the entries in each row to be seen.
  std::string Rows() const {
    std::vector<std::string> rows;
    for (const Ref<SceneObject>& row : Shown<WGMenuPopup>()->rowContainers) {
      std::vector<std::string> entries;
      for (const SceneObject* entry : row->children())
        if (entry->activeInTree()) entries.push_back(entry->name());
      // A row without a visible entry is left out. The width follows the names, cut to a whole
      // number, so that a row which fails to shrink or grow with its entries shows up too.
      if (!entries.empty()) rows.push_back(Concat(Join(entries, " "), " ", int(row->width())));
    }
    return Join(rows, ", ");
  }
};

TEST_F(MenuTest, RowsHoldWhatThereIsForThisPlayer) {
  // The comma opens the menu first and reads the rows after that; as two arguments their order
  // would not be fixed.
  EXPECT_EQ((Open<WGMenuPopup>(), Rows()), "Settings Store Help 920, Quit 774");
  EXPECT_FALSE(Sees("List"));
  TapOn("Close");
  books = 1;
  // A single library entry takes the free place beside Quit. With two, below, they move to the
  // list and the row keeps only Help, as Home has pushed it down.
  EXPECT_EQ((Open<WGMenuPopup>(), Rows()), "Settings Store Help 920, Quit FeatureMenuItem 774");
  EXPECT_FALSE(Sees("List")) << "one would be lost there";
  TapOn("Close");
  books = 2;
  PopupGame::scene = SceneType::Game;
  EXPECT_EQ((Open<WGMenuPopup>(), Rows()), "Home Settings Store 920, Help 774");
  EXPECT_TRUE(Sees("List/Entries/FeatureMenuItem"));
  EXPECT_EQ(TextOf("Title"), "PAUSED");

  // What is too much stays in the last row.
  books = 0;
  WGMenuPopup& menu = *Shown<WGMenuPopup>();
  menu.rowContainers.resize(1);
  // Called by hand to fill the rows again, now that just one is left to take all four entries.
  menu.OnEnabled();
  EXPECT_EQ(Rows(), "Home Settings Store Help 920");
}

TEST_F(MenuTest, ScreensComeBackToIt) {
  books = 1;
  Open<WGMenuPopup>();
  TapOn("Help");
  ASSERT_TRUE(Shown<WGStarsInfoPopup>());
  // Help was opened from the menu, so closing it must bring the menu back without another call to
  // open it.
  popups_->CloseCurrentWindow();
  Settle();
  ASSERT_TRUE(Shown<WGMenuPopup>());
  TapOn("FeatureMenuItem");
  EXPECT_EQ(visited, "library ");
  EXPECT_FALSE(popups_->HasQueuedWindows()) << "a feature's own entry closes it";
}

TEST_F(MenuTest, TheChallengeIsFetchedOnceAndOpensInAnyCase) {
  // Static, so that the hook's lambda can reach it without a capture. It keeps its content between
  // runs and is cleared for that reason.
  static std::vector<Callback<void(bool)>> requests;
  requests.clear();
  DailyChallengeHooks::Get().now.answer = [] { return challenge; };
  DailyChallengeHooks::Get().refresh.answer = [](Callback<void(bool)> then) {
    requests.push_back(then);
  };
  challenge = {DailyChallengeNow::Evening, true, false};
  Open<WGMenuPopup>();
  EXPECT_FALSE(Sees("Challenge"));
  challenge.dataReady = true;
  // The menu is already open, so the button can only appear if the menu listens to this
  // notification.
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnDailyChallengeDataUpdate");
  EXPECT_TRUE(Sees("Moon"));
  EXPECT_FALSE(Sees("Sun"));

  // The reference turns empty once the popup is gone, which is how the end of the test sees that
  // the menu has closed.
  const Ref<WGMenuPopup> menu = Shown<WGMenuPopup>();
  menu->OnClick_Challenge();
  // The second click comes while the first request is still open and must not send another.
  menu->OnClick_Challenge();
  ASSERT_EQ(requests.size(), 1u);
  EXPECT_FALSE(menu->ChallengeGroup->challenge_Button->interactable());
  Frame(10.1);  // no answer: the request was refused
  Settle();
  EXPECT_FALSE(menu) << "it goes on without";
  EXPECT_TRUE(Logged("for type WGDailyChallengeV2Popup")) << "which is not here to be seen";
}

TEST_F(MenuTest, AButtonOpensItsWindowInPlaceOfItsOwn) {
  Open<WGStarsInfoPopup>();
  popups_->ShowPanelryMonolith<WGRecommendPopup>();
  // Puts a button into the current window. The window it opens is set before the frame passes, as
  // a button whose window does not exist has to be hidden by then.
  const auto add = [&](const char* name, WGWindowPool window) {
    SceneObject* const pad = Pad(name, {0, 1700, 100, 100}, popups_->CurrentWindow());
    pad->Add<Button>();
    auto* const button = pad->Add<ButtonWindowToggle>();
    button->toggleWindow = window;
    button->closeSelf = true;
    Frame();
  };
  add("Invite", WGWindowPool::INVITE);
  EXPECT_FALSE(Sees("Invite")) << "there is none";
  add("Languages", WGWindowPool::LANGUAGE_SELECT);
  TapOn("Languages");
  EXPECT_TRUE(Shown<WGLanguageSelectPopup>()) << "before others that wait";
  // The recommendation was asked for before the language window, yet it comes only now: the
  // button's window went ahead of it.
  popups_->CloseCurrentWindow();
  Settle();
  EXPECT_TRUE(Shown<WGRecommendPopup>());
}

TEST_F(MenuTest, AConnectionlessButtonOpensItsDoorAtOnce) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  auto* button = SceneObject::Make("Hint")->Add<WGConnectionlessPopupButton>();
  // No type has been set yet, so the click opens nothing and only leaves a line in the log.
  button->OnButtonClick();
  EXPECT_TRUE(log_.Has("NOT DEFINED"));

  button->ConnectionlessType = WGConnectionlessType::FREE_HINT;
  button->OnButtonClick();
  Settle();
  EXPECT_TRUE(Shown<WGFreeHintPopup>());
  popups_->CloseCurrentWindow();
  EXPECT_EQ(AmplitudePluginHelper::lastFeatureAccessPoint, os_gameplay_free_button);

  button->ConnectionlessType = WGConnectionlessType::HOW_TO_PLAY_2;
  button->OnButtonClick();
  Settle();
  ASSERT_TRUE(Shown<WGHowToPlayPopup>());
  // The type opens the same popup as plain help would, but on its second page, counted from 0.
  EXPECT_TRUE(Shown<WGHowToPlayPopup>()->pageDisplay->pages[1]->active());
}

}  // namespace

// The feature menu, its entries, and the ways from it and back.

#include "tests/words/menus/MenusTest.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"

static bool there = false;
static std::string opened;
static const FeatureMenuEntry club(kAllGames, FeatureMenuEntry::Leagues, [](WGFeatureMenu& menu) {
  const auto open = [&menu] {
    if (menu.HasNoInternet()) return;
    opened += "club";
    menu.Close();
  };
  if (there)
    menu.getNewItem()->Setup({.onClickAction = {&menu, open},
                              .enabled = true,
                              .itemSprite = "ui/icons/club",
                              .featureNameText = "The club",
                              .featureUnlockLevel = -1,
                              .featureActionable = true,
                              .customActionableIcons = {"ui/icons/up", "ui/icons/heart"}});
});

class FeatureMenuTest : public MenusTest {
 protected:
  FeatureMenuTest() {
    there = false;
    opened.clear();
    Enter(10);
  }
  static void OpenMenu() {
    Game().OpenPauseMenu();
    Settle();
  }
  static std::vector<FeatureMenuItem*> Items() { return Window()->GetAllBelow<FeatureMenuItem>(); }
};

TEST_F(FeatureMenuTest, ShowsWhatThereIsForThisPlayer) {
  there = true;
  OpenMenu();
  ASSERT_EQ(Items().size(), 2u);
  const FeatureMenuItem &clubs = *Items()[0], &difficulty = *Items()[1];
  EXPECT_EQ(clubs.featureNameText->text(), "THE CLUB");
  EXPECT_FALSE(clubs.lockImage->activeInTree());
  EXPECT_TRUE(clubs.actionableIcons[1]->object()->activeInTree());

  EXPECT_EQ(difficulty.featureUnlockLevel->text(), "LVL 105");
  EXPECT_TRUE(difficulty.featureUnlockLevel->object()->activeInTree());
  EXPECT_FALSE(difficulty.actionableIcons[0]->object()->activeInTree());
  Tap(difficulty.object()->worldPosition());
  Settle();
  EXPECT_EQ(Seen(), "WGFeatureMenu") << "a locked entry leads nowhere";
  EXPECT_EQ(TextOf("Home"), "HOME");
  EXPECT_FALSE(Shows("Restore")) << "this program has no accounts";
}

TEST_F(FeatureMenuTest, DetoursComeBackToIt) {
  static int closed;
  closed = 0;
  OpenMenu();
  Window()->Get<WGFeatureMenu>()->OnNonHomeCloseAction = [] { ++closed; };
  for (const auto& [button, window] :
       {std::pair("Settings", "WGSettingsMiniPopup"), std::pair("Help", "WGHelpMenuPopup")}) {
    EXPECT_EQ(After(button), window);
    EXPECT_EQ(After("Close"), "WGFeatureMenu");
  }
  EXPECT_EQ(After("Help"), "WGHelpMenuPopup");
  EXPECT_EQ(After("HowToPlay"), "WGHowToPlayPopup");
  EXPECT_EQ(After("Close"), "WGHelpMenuPopup");
  EXPECT_EQ(After("Close"), "WGFeatureMenu");
  EXPECT_EQ(closed, 0);
  Key("Back");
  Settle();
  EXPECT_EQ(Seen(), "") << "once is enough";
  EXPECT_EQ(closed, 1);

  // Help that was opened from elsewhere.
  Open("WGHelpMenuPopup");
  After("HowToPlay");
  After("Close");
  EXPECT_EQ(After("Close"), "WGFeatureMenu");
}

TEST_F(FeatureMenuTest, OfflineItSaysSoAndComesBack) {
  there = true;
  OpenMenu();
  EXPECT_EQ(After("FeatureMenuItem"), "WGMessagePopup");
  EXPECT_EQ(After("First"), "WGFeatureMenu");
  EXPECT_EQ(opened, "");
}

/*
 * Drives the language popup against a real `Localization` and the stored preferences. Tapping a
 * language only moves the toggles; Confirm applies it, stores it and loads the active scene again.
 * The other tests check that the labels follow a change at once and which languages are offered.
 */
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Toggle.h"
#include "tests/ui/popups/PopupTest.h"
#include "ui/menus/settings/WGLanguageSelectPopup.h"

namespace {

// Present only once the player has confirmed a choice of their own.
constexpr std::string_view kOverride = "settings_override_language";

class LanguageTest : public PopupTest {
 protected:
  LanguageTest() {
    // Set before `Localization` is added, so that each test begins in English even after one that
    // has stored "de".
    Prefs::SetString("Language", "en");
    root_->Add<Localization>();
  }
};

TEST_F(LanguageTest, ConfirmingBuildsTheScreenAnew) {
  static int built = 0;
  constexpr std::string_view kLobby = "Lobby_Skeuomorphic";
  Scenes::Register(kLobby, [] { ++built; });
  Scenes::Load(kLobby, LoadKind::kOverlay);
  Wait(0.2);
  Scenes::SetActive(Scenes::Find(kLobby));
  // Loading the scene has already run the builder, so only the increase from here on counts.
  const int before = built;

  Open<WGLanguageSelectPopup>();
  TapOn("Confirm");
  EXPECT_FALSE(Prefs::HasKey(kOverride)) << "nothing was chosen";
  EXPECT_EQ(built, before + 1);
}

TEST_F(LanguageTest, AChoiceHoldsFromThenOn) {
  Open<WGLanguageSelectPopup>();
  TapOn("de");
  EXPECT_TRUE(popups_->CurrentWindow()->FindBelow("de")->Get<Toggle>()->on());
  EXPECT_FALSE(popups_->CurrentWindow()->FindBelow("en")->Get<Toggle>()->on());
  EXPECT_EQ(Localization::instance()->currentLanguage(), "en") << "not before it is confirmed";
  // Not `TapOn`, which would wait for the windows to settle: the language must have changed right
  // after the tap.
  Tap(popups_->CurrentWindow()->FindBelow("Confirm")->worldPosition());
  EXPECT_EQ(Localization::instance()->currentLanguage(), "de");
  EXPECT_EQ(Localization::instance()->Currency, "Goldene Äpfel");
  EXPECT_EQ(Prefs::GetString("Language"), "de");
  EXPECT_EQ(Prefs::GetInt(kOverride), 1);
  EXPECT_TRUE(Logged("cannot be loaded")) << "the scene is built anew; this test has none";
}

TEST_F(LanguageTest, TheListFollowsTheLanguage) {
  Open<WGLanguageSelectPopup>();
  EXPECT_EQ(TextOf("fr"), "FRENCH");
  // The popup stays open, so its labels have to change in place.
  Localization::instance()->SetCurrentLanguage("de");
  EXPECT_EQ(TextOf("fr"), "FRANZÖSISCH");
}

TEST_F(LanguageTest, OnlyWhatCanBeChosenIsOffered) {
  Localization::instance()->languages = {"en", "xx"};
  Open<WGLanguageSelectPopup>();
  EXPECT_FALSE(popups_->CurrentWindow()->FindBelow("xx")) << "it has no flag";
  TapOn("Close");
  // With a single language there is nothing to choose, so the toggle and Confirm go and only the
  // name remains.
  Localization::instance()->languages = {"de"};
  Open<WGLanguageSelectPopup>();
  EXPECT_TRUE(Sees("de"));
  EXPECT_FALSE(Sees("Selectable"));
  EXPECT_FALSE(Sees("Confirm"));
}

}  // namespace

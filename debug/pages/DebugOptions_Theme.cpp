// The look of the screens, in games that have more than one.

#include "app/App.h"
#include "app/AppConfigs.h"
#include "debug/panel/DebugPage.h"
#include "ui/themes/ThemesHandler.h"

namespace {

// Shared by the swap buttons and the readout below, so both give the same reason.
constexpr const char* kNoThemes = "Themes not enabled for game.";

// The first need is the accessor itself, not its result, so the handler is not looked up while the
// page is being listed. The second tests the Themes pointer before calling Find, as a game's
// configuration may have none.
void AddTheme(DebugRows& rows, std::string_view member, std::string_view label, Themes theme) {
  rows.Button(member, label, 1, [theme] { App::ThemesHandler()->SwapTheme(theme); })
      .Needs(App::ThemesHandler, kNoThemes)
      .Needs(
          [theme] {
            return App::Configuration()->Themes && App::Configuration()->Themes->Find(theme);
          },
          "This game lacks that theme.");
}

class DebugOptions_Theme : public BrannochDebugOptionsParent<DebugOptions_Theme> {
  void List(DebugRows& rows) override {
    rows.Back("Themes Testing");
    rows.In("Theme");
    rows.Shows("CurrentTheme", "current:", -1,
               [] { return App::ThemesHandler()->CurrentThemeName(); })
        .Needs(App::ThemesHandler, kNoThemes)
        .Otherwise(kNoThemes);
    // The member is the name by which a script finds the row, and it need not match the
    // enumerator: "Theme_nut" swaps to Themes::Burlwood.
    AddTheme(rows, "Theme_skeumorphic", "Skeumorphic", Themes::Skeuomorphic);
    AddTheme(rows, "Theme_nut", "Nut", Themes::Burlwood);
  }
};

const DebugPage::Entry<DebugOptions_Theme> themePage(kAllGames);

}  // namespace

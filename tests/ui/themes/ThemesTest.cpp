/*
 * Covers the choice of a theme, the switch to another one and the text styles and tables that
 * belong to themes. The game's content is hidden, so a test that needs themes first writes its own
 * small theme file and only then makes a handler, which picks its theme from that file and the
 * stored preference. A swap touches the preference, the observers and the scene, and the tests
 * follow it through all three.
 */
#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/player/Prefs.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/graphics/Label.h"
#include "tests/support/GameTest.h"
#include "ui/themes/ThemeAssetTable.h"
#include "ui/themes/ThemeTextSettings.h"
#include "ui/themes/ThemesHandler.h"

namespace {
struct Decorator : Component {
  int called = 0;
  void Notification_OnThemeChanged() { ++called; }
};
// The observer is registered with the component and an identifier, not with a function of this
// type, so the function has to be listed here to be found.
DESCRIBE(Decorator, Component) {
  FUNCTIONS(Notification_OnThemeChanged);
}
}  // namespace

class ThemesTest : public GameTest {
 protected:
  ThemesTest() { HideContent(); }
  static ThemesHandler* Handler() { return SceneObject::Make("App")->Add<ThemesHandler>(); }
  // Skeuomorphic stands first and is therefore the fallback. Only it sets a line colour, and Neon
  // is left out on purpose for the tests that ask for a theme that does not exist.
  void WriteThemes() const {
    WriteResource("ui/themes/UIThemes.xml", R"(<object name="UIThemes">
      <object name="a"><UITheme themeType="Skeuomorphic"/>
        <ThemeSettings lineDragColor="#ff0000"/></object>
      <object name="b"><UITheme themeType="Burlwood"/></object></object>)");
  }
};

TEST_F(ThemesTest, FirstThemeUnlessAnotherWasChosen) {
  struct Case {
    std::string stored, worn;
  };
  // A stored name counts only if it matches as a whole. An empty one, an unknown one and the mere
  // beginning "burl" all lead to the first theme.
  const Case cases[] = {{"", "Skeuomorphic"},
                        {"Burlwood", "Burlwood"},
                        {"Neon", "Skeuomorphic"},  // gone from the game
                        {"burl", "Skeuomorphic"}};
  WriteThemes();
  for (const Case& c : cases) {
    Prefs::SetString(ThemesHandler::pref_theme_key, c.stored);
    ThemesHandler* const handler = Handler();
    EXPECT_EQ(handler->CurrentThemeName(), c.worn) << c.stored;
    EXPECT_EQ(App::CurrentThemeName(), c.worn);
    EXPECT_EQ(App::ThemesHandler(), handler);
    // The handler goes at once and not at the end of the frame, so the next line can see that the
    // app has let go of it and the next round starts without one.
    handler->object()->DestroyNow();
    EXPECT_FALSE(App::ThemesHandler());
  }
}

TEST_F(ThemesTest, GamesWithoutThemesArePlain) {
  ThemesHandler* const handler = Handler();
  EXPECT_EQ(handler->CurrentThemeName(), "");
  // Even without a theme file there is a theme object with default settings, so callers need not
  // check for null.
  EXPECT_EQ(handler->theme->themeSettings().lineDragColor, Color());
  EXPECT_FALSE(App::Configuration()->gameConfig->themesEnabled);
}

TEST_F(ThemesTest, SwapsTheTheme) {
  WriteThemes();
  // A swap also loads the scene of the new theme, here from Lobby_Skeuomorphic to Lobby_Burlwood,
  // so both must be registered.
  for (const char* scene : {"Lobby_Skeuomorphic", "Lobby_Burlwood"})
    Scenes::Register(scene, [] { SceneObject::Make("Screen"); });
  Scenes::Load("Lobby_Skeuomorphic");
  for (int i = 0; i < 5; ++i) World::Frame(0.1);
  ThemesHandler* const handler = Handler();
  // The swap changes the scene, and the handler and the decorator on it are still needed
  // afterwards.
  handler->object()->Survive();
  auto* decorator = handler->object()->Add<Decorator>();
  NotificationCenter::DefaultCenter()->AddObserver(decorator,
                                                   ThemesHandler::Notification_OnThemeChanged);
  EXPECT_EQ(handler->theme->themeSettings().lineDragColor, Color::Hex(0xff0000));

  handler->SwapTheme(Themes::Neon);
  EXPECT_TRUE(Logged("Could not find theme: Neon"));
  // A swap that fails must not tell the observers anything.
  EXPECT_EQ(decorator->called, 0);

  handler->SwapTheme(Themes::Burlwood);
  // Observers are told within the call, and the preference is written by then too. Only the scene
  // needs some frames more.
  EXPECT_EQ(decorator->called, 1);
  EXPECT_EQ(Prefs::GetString(ThemesHandler::pref_theme_key), "Burlwood");
  for (int i = 0; i < 5; ++i) World::Frame(0.1);
  EXPECT_EQ(Scenes::active()->name(), "Lobby_Burlwood");
}

TEST_F(ThemesTest, FindsItsTemplates) {
  WriteThemes();
  ThemesHandler* const handler = Handler();
  const std::string folder = "game/WordGame/Generic/Moldkits/StatViews/Skeuomorphic/";
  // The file does not exist yet. This miss must not be remembered, since the same question is
  // answered once the file is there. A hit is remembered: asking twice gives the same object.
  EXPECT_FALSE(handler->theme->GemCurrencyStatViewMoldkit());
  WriteResource(folder + "StatView_Gems.xml", "<object name='Gems'/>");
  SceneObject* const gems = handler->theme->GemCurrencyStatViewMoldkit();
  ASSERT_TRUE(gems);
  EXPECT_EQ(gems->name(), "Gems");
  EXPECT_EQ(handler->theme->GemCurrencyStatViewMoldkit(), gems);
  EXPECT_TRUE(Logged("StatView_Gems"));
}

TEST_F(ThemesTest, TextStyles) {
  auto* label = SceneObject::Make("Title")->Add<Label>();
  auto* text = label->object()->Add<ThemedText>();
  label->SetShadow(Color::Hex(0, 0.5f));
  label->SetSize(60);

  ThemeTextSettings shadowed, outlined;
  shadowed.Populate(*label);
  EXPECT_TRUE(shadowed.shadow);
  EXPECT_FALSE(shadowed.outline);
  EXPECT_EQ(shadowed.size, 60);
  EXPECT_EQ(shadowed.usedBy, std::vector<std::string>{"Title"});

  outlined.outline = true;
  outlined.outlineOffset = 4;
  outlined.color = Color::Hex(0x17335c);
  // The settings hold no size of their own, so the label keeps its 60. They do say that there is
  // no shadow, which clears the one set above.
  text->ApplyThemeTextSettings(outlined);
  EXPECT_EQ(label->outline(), 4);
  EXPECT_EQ(label->shadow().a, 0);
  EXPECT_EQ(label->size(), 60);
  EXPECT_FALSE(outlined.Matches(shadowed));
  // This goes the other way and reads the label's look into the settings. The label wears the
  // outlined style by now, so the two match afterwards.
  text->UpdateThemeTextSettings(shadowed);
  EXPECT_TRUE(outlined.Matches(shadowed));
  shadowed.shadow = true;
  // The name is put together from the colour given, O for the outline that came from the label and
  // S for the shadow set just above.
  EXPECT_EQ(shadowed.GetDescriptiveName("17335c"), "_17335c_O_S");
}

TEST_F(ThemesTest, TablesFindEntriesByName) {
  ThemeTextSettings title, again, unnamed;
  title.useCaseName = again.useCaseName = "title";
  ThemeAssetTable table;
  // Of two entries with the same name the first wins. The null, the second title and the unnamed
  // one make three complaints, and the two incomplete templates make two more. That gives the five
  // lines below, although the text settings are asked for twice.
  table.themeTextSettings = {&title, nullptr, &again, &unnamed};
  table.templates = {{}, {.propnode = SceneObject::Make("Bare")}};
  const LogCapture log;
  EXPECT_EQ(table.CachedTextSettings().size(), 1u);
  EXPECT_EQ(table.CachedTextSettings().at("title"), &title);
  EXPECT_TRUE(table.CachedThemeTemplates().empty());
  EXPECT_EQ(log.lines().size(), 5u);  // each once
}

/*
 * Writes small resource files and checks which of them is found for a game, a theme or a folder.
 * Every lamp carries the folder it was written to as its tag, so a test can tell which of several
 * files of one name was taken. The game's own folder is searched before the shared one, and a
 * theme before the default theme. The remaining tests have MoldkitsFromFolder copy parts under its
 * own object, singly by type or name, or a whole folder at once.
 */
#include "app/App.h"
#include "app/AppConfigs.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "common/resources/WGResources.h"
#include "engine/data/Log.h"
#include "tests/engine/scene/TemplateParts.h"
#include "tests/support/GameTest.h"

// App only gets a pointer to it, but the fixture holds one as a member and so needs the whole
// type.
class ThemesHandler {};

namespace rooms {
// Its created flag shows whether the copy has come to life. Although it sits in a namespace, its
// files are looked up under the bare name Lamp.
class Lamp : public Component {
 public:
  void OnCreated() override { created = true; }
  bool created = false;
};
DESCRIBE(Lamp, Component) {}
}  // namespace rooms
using rooms::Lamp;

class MoldkitsTest : public GameTest {
 protected:
  void SetUp() override {
    HideContent();
    App::Configuration()->appConfig->gamePathName = "Test";
  }
  // App still points at handler_, which dies with this fixture, so the pointer is cleared first.
  ~MoldkitsTest() override { App::SetThemesHandler(nullptr); }
  void Forget() {
    // Gives each case of a loop a clean start; a lamp left from the case before could be found
    // instead. SetUp runs again to name the game anew.
    std::filesystem::remove_all(folder_ / "resources");
    StartOver();
    SetUp();
  }
  void Wear(std::string_view theme) {
    // The switch, a handler and a name are set together, and the name picks the folder below.
    App::Configuration()->gameConfig->themesEnabled = true;
    App::SetThemesHandler(&handler_);
    App::SetCurrentThemeName(theme);
  }
  // A lamp that remembers by its tag where it came from.
  void Lamps(std::initializer_list<std::string> folders, const std::string& name = "Lamp") const {
    for (const std::string& folder : folders)
      WriteResource(Concat("game/", folder, name, ".xml"),
                    Format("<object name='{}' tag='{}'><Lamp/></object>", name, folder));
  }
  MoldkitsFromFolder* Loader(std::string_view folder) {
    auto* loader = SceneObject::Make("Parts")->Add<MoldkitsFromFolder>();
    loader->folder = folder;
    // Off, so that a test sees only the parts it asks for.
    loader->instantiateAllOnAwake = false;
    return loader;
  }

  ThemesHandler handler_;
};

TEST_F(MoldkitsTest, GamesShareWhatTheyDoNotHaveThemselves) {
  // The same name lies in both folders, and the game's own file must win.
  WriteResource("game/Test/own.txt", "own");
  WriteResource("game/WordGame/Generic/own.txt", "shared");
  WriteResource("game/WordGame/Generic/shared.txt", "shared");
  EXPECT_EQ(WGResources::Load<std::string>("own"), "own");
  EXPECT_EQ(WGResources::Load<std::string>("shared"), "shared");

  // Find keeps quiet about a miss and Load logs it, so the quiet one has to be checked first.
  EXPECT_EQ(WGResources::Find<std::string>("none"), std::nullopt);
  EXPECT_FALSE(Logged("none"));
  EXPECT_EQ(WGResources::Load<std::string>("none"), std::nullopt);
  EXPECT_TRUE(Logged("WordGameResources: Could not load game/Test/none"));
}

TEST_F(MoldkitsTest, ThemesFallBackToTheDefaultTheme) {
  const std::string plain = "Test/Moldkits/Rooms/", usual = plain + "Skeuomorphic/",
                    neon = plain + "Neon/";
  struct Case {
    std::string theme, there, found;
  };
  // Neon looks in its own folder and then in Skeuomorphic, the default theme. With either theme
  // on, a lamp lying directly in Rooms is not found.
  for (const Case& c : {Case{"", plain, plain}, Case{"", usual, ""}, Case{"Neon", neon, neon},
                        Case{"Neon", usual, usual}, Case{"Neon", plain, ""},
                        Case{"Skeuomorphic", usual, usual}, Case{"Skeuomorphic", plain, ""}}) {
    SCOPED_TRACE(c.theme + " with " + c.there);
    Forget();
    Wear(c.theme);
    Lamps({c.there});
    const Lamp* lamp = MoldkitLoader::LoadMoldkit<Lamp>("Rooms");
    EXPECT_EQ(lamp ? lamp->object()->tag() : "", c.found);
  }
  EXPECT_TRUE(
      Logged("MoldkitLoader.LoadMoldkit() No moldkit found for type "
             "Moldkits/Rooms/Skeuomorphic/Lamp"));
  EXPECT_TRUE(Logged("No moldkit found for type Moldkits/Rooms/Lamp"));
}

TEST_F(MoldkitsTest, PartsLoadedByTypeWaitInactive) {
  Lamps({"Test/Rooms/"});
  MoldkitsFromFolder* loader = Loader("Rooms");
  Lamp* lamp = loader->LoadStrictlyTypeNamedMoldkit<Lamp>();
  ASSERT_TRUE(lamp);
  // Copies are switched off by default, so OnCreated has not run yet. The template they come from
  // stays active, as the last check here shows.
  EXPECT_FALSE(lamp->object()->active());
  EXPECT_FALSE(lamp->created);
  EXPECT_TRUE(WGResources::Load<SceneObject>("Rooms/Lamp")->active());

  // Asking again, by type or by name, returns the copy already made. Passing true makes a second
  // one, which wakes at once because disableByDefault is now off.
  EXPECT_EQ(loader->LoadStrictlyTypeNamedMoldkit<Lamp>(), lamp);
  EXPECT_EQ(loader->LoadStrictlyTypeNamedMoldkit("Lamp"), lamp);
  loader->disableByDefault = false;
  Lamp* another = loader->LoadStrictlyTypeNamedMoldkit<Lamp>(true);
  EXPECT_NE(another, lamp);
  EXPECT_TRUE(another->created);
  EXPECT_EQ(another->name(), "Lamp");
}

TEST_F(MoldkitsTest, PartsLoadedByTypeMayLieInOtherFolders) {
  Lamps({"Test/Cellar/"});
  MoldkitsFromFolder* loader = Loader("Rooms");
  // These folders are searched beside Rooms, not inside it: the lamp lies in Test/Cellar. The
  // first miss is not remembered, so the same loader finds the lamp once Cellar is allowed.
  loader->allowedSubFolders = {"Attic"};
  EXPECT_FALSE(loader->LoadStrictlyTypeNamedMoldkit<Lamp>());
  EXPECT_TRUE(Logged("LoadStrictlyTypeNamedMoldkit() No moldkit found for type Rooms/Lamp"));
  loader->allowedSubFolders = {"Attic", "Cellar"};
  EXPECT_TRUE(loader->LoadStrictlyTypeNamedMoldkit<Lamp>());
}

TEST_F(MoldkitsTest, PartsLoadedByNameSayWhatIsMissing) {
  Lamps({"Test/Rooms/"}, "Candle");
  MoldkitsFromFolder* loader = Loader("Rooms");
  EXPECT_TRUE(loader->LoadLooselyNamedMoldkit<Lamp>("Candle"));
  EXPECT_FALSE(loader->LoadLooselyNamedMoldkit<Lamp>("Torch"));
  EXPECT_TRUE(Logged("default : MoldkitFromFolder :: No moldkit found for type Torch."));
}

TEST_F(MoldkitsTest, WholeFoldersAreCopiedOnce) {
  struct Case {
    MoldkitFilter mode;
    std::string copied;
  };
  // Torch lies in both folders but is copied once, from the game's own, and so bears the tag
  // Test/Rooms/. Include therefore keeps Candle and Torch, while Exclude leaves only Lamp, which
  // is shared.
  for (const Case& c :
       {Case{MoldkitFilter::None, "Candle, Lamp, Torch"},
        Case{MoldkitFilter::Include, "Candle, Torch"}, Case{MoldkitFilter::Exclude, "Lamp"}}) {
    Forget();
    Lamps({"Test/Rooms/", "WordGame/Generic/Rooms/"}, "Torch");
    Lamps({"Test/Rooms/"}, "Candle");
    Lamps({"WordGame/Generic/Rooms/"}, "Lamp");
    MoldkitsFromFolder* loader = Loader("Rooms");
    loader->instantiateAllOnAwake = true;
    loader->tagFilterMode = c.mode;
    loader->tagFilter = {"Test/Rooms/"};
    World::Frame(0.02);
    // Called once more after the frame, and still no name may appear twice.
    loader->Init();
    std::vector<std::string> names;
    for (const SceneObject* child : loader->object()->children()) names.push_back(child->name());
    EXPECT_EQ(Join(names, ", "), c.copied);
  }
}

// Reads every template that comes with the game, as the whole program would.

#include "app/GameTypes.h"
#include "common/resources/ResourceLoader.h"
#include "common/resources/Shelves.h"
#include "engine/data/Files.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "tests/support/GameTest.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/KVQWindowSetting.h"

#include <algorithm>

using TemplatesTest = GameTest;

// Loads the templates and looks for faults that would show only when a player meets them: broken
// files, misnamed versions, layers and shapes in the wrong order, prices without a tag, windows
// without a way out. Most tests walk Resources::All(), keep the .xml files, cut off those four
// letters to get the template's name and search the object tree below it. Tests that need the art
// of the packs call OpenPacks first. Failures are gathered with the file's name, so one run lists
// them all.
static void OpenPacks() {
  const auto build = std::filesystem::path(Resources::Locate("atlas")).parent_path().parent_path();
  for (const auto& pack : std::filesystem::directory_iterator(build / "packs"))
    ResourceLoader::OpenArtAndSounds(pack.path());
}

TEST_F(TemplatesTest, NoneIsBroken) {
  // One template that must be there comes first; if none were found at all, the checks below would
  // have nothing to complain of and pass.
  EXPECT_TRUE(Resources::HasTemplate("ui/card"));
  OpenPacks();
  for (const TemplateFault& fault : Templates::CheckAll())
    ADD_FAILURE() << fault.file << ":" << fault.line << ": " << fault.what;
  for (const std::string& twice : Shelves::Doubles()) ADD_FAILURE() << twice;
}

// With a slip in its name, or off the shelves, no game would ever get it.
TEST_F(TemplatesTest, AGamesOwnVersionNamesAGameAndStandsOnAShelf) {
  // Counted so that the test cannot pass by finding no version at all.
  int versions = 0;
  for (const std::string& file : Resources::All()) {
    const size_t mark = file.find('@');
    if (mark == file.npos || !file.ends_with(".xml")) continue;
    ++versions;
    const std::string game = file.substr(mark + 1, file.rfind('.') - mark - 1);
    EXPECT_TRUE(GameTypes::Named(game)) << file << ": there is no such game";
    EXPECT_THAT(file, testing::ContainsRegex("(^|/)[A-Z][^/]*/")) << "is on no shelf";
  }
  EXPECT_GT(versions, 0);
}

// Layers count on the whole screen, not within the window.
TEST_F(TemplatesTest, NoPartOfAWindowIsDrawnBehindIt) {
  // The window manager's own order is the bar. If it were 100, a layer at 0 or at 101 would pass,
  // and one at 1 or at 100 would lie behind the window.
  const int windows = Resources::Template("ui/windows/WGWindowManager")->Get<Canvas>()->order();
  for (const std::string& file : Resources::All()) {
    if (!file.ends_with(".xml") || !Contains(file, "/Windows/")) continue;
    const SceneObject* const window = Resources::Template(file.substr(0, file.size() - 4));
    for (const Canvas* const layer : window->GetAllBelow<Canvas>(true))
      EXPECT_TRUE(layer->order() <= 0 || layer->order() > windows)
          << file << ": " << layer->object()->Path();
  }
}

TEST_F(TemplatesTest, NoShapeLiesOverTheTextOfItsObject) {
  OpenPacks();
  for (const std::string& file : Resources::All()) {
    if (!file.ends_with(".xml")) continue;
    const SceneObject* const whole = Resources::Template(file.substr(0, file.size() - 4));
    for (const Label* const label : whole->GetAllBelow<Label>(true)) {
      // The search starts with the label itself, so disabled shapes do not count. An enabled
      // graphic that comes after the label takes its place and fails the test; one that comes
      // before it is fine.
      const Graphic* last = label;
      for (const Graphic* const graphic : label->object()->GetAll<Graphic>())
        if (graphic->enabled()) last = graphic;
      EXPECT_EQ(last, label) << file << ": " << label->object()->Path();
    }
  }
}

// The buttons that show a price, by the names of the fields that write it.
static std::vector<const Button*> PricedButtons(Component& one) {
  std::vector<const Button*> buttons;
  const Type& type = Type::OfComponent(one);
  type.ForEachField(type.RecordOf(&one), [&](const Field& field, void* record) {
    const std::string name = ToLower(field.name());
    // Compared in lower case, so that priceLabel and unlockCost are both found.
    if (!Contains(name, "price") && !Contains(name, "cost")) return;
    // This must come before the cast below, which reads the field's memory as a Ref<Label>.
    if (&field.value() != &ValueTypeOf<Ref<Label>>()) return;
    const Label* const label = *static_cast<const Ref<Label>*>(field.At(record));
    if (const auto* button = label ? label->object()->GetAbove<Button>() : nullptr)
      buttons.push_back(button);
  });
  // A button whose price is written by two fields is in the list twice, which only means that it
  // is checked twice.
  return buttons;
}

// The tag has to answer to this very button: one that belongs to another button nested inside does
// not count.
static bool HasPriceTag(const Button& button) {
  return std::ranges::any_of(button.object()->GetAllBelow<Component>(true), [&](Component* one) {
    return Type::OfComponent(*one).name() == "PriceTag" &&
           one->object()->GetAbove<Button>() == &button;
  });
}

// Else a double tap would buy two things.
TEST_F(TemplatesTest, EachButtonWithAPriceHasAPriceTag) {
  OpenPacks();
  // The floor at the end notices if fields are renamed and the search by name finds hardly
  // anything any more.
  int priced = 0;
  for (const std::string& file : Resources::All()) {
    if (!file.ends_with(".xml")) continue;
    const SceneObject* const whole = Resources::Template(file.substr(0, file.size() - 4));
    for (Component* const one : whole->GetAllBelow<Component>(true))
      for (const Button* const button : PricedButtons(*one)) {
        ++priced;
        EXPECT_TRUE(HasPriceTag(*button)) << file << ": " << button->object()->Path();
      }
  }
  EXPECT_GT(priced, 50);
}

TEST_F(TemplatesTest, TheBackKeyIsAWayOutOfEveryWindow) {
  std::string takers;  // the code that hears keys itself
  // Reads the sources below the working directory, so it has to be the root of the source tree;
  // what was built is left out.
  for (const auto& file : std::filesystem::recursive_directory_iterator("."))
    if (const std::string path = file.path();
        path.ends_with(".cpp") && !path.starts_with("./build"))
      if (const std::string text = Files::Read(path).value_or(""); Contains(text, "TakeKeys"))
        takers += text;
  for (const std::string& file : Resources::All()) {
    if (!file.ends_with(".xml") || !Contains(file, "/Windows/")) continue;
    const SceneObject* const window = Resources::Template(file.substr(0, file.size() - 4));
    const auto* const own = window->Get<KVQWindow>();
    const auto* const setting = window->Get<KVQWindowSetting>();
    // A missing component forbids nothing: only one that is there with backButtonCanClose off
    // keeps the window open.
    const bool closes =
        !(own && !own->backButtonCanClose) && !(setting && !setting->backButtonCanClose);
    const bool isNotice = setting && setting->isNotice;
    // Notices are let off, and so are windows without a button, where there is nothing that the
    // key could stand for.
    if (closes || isNotice || !window->GetBelow<Button>(true)) continue;
    // Where going on has a price, the other way gives up what is at stake: the key may do nothing.
    const bool leads = std::ranges::any_of(window->GetAllBelow<Component>(true), [](auto* one) {
      const std::string_view name = Type::OfComponent(*one).name();
      return name == "BackKeyButton" || name == "PriceTag";
    });
    // The window's name is looked up as a described component in the code that takes keys. The
    // comma ends the name, so that a short name is not found in a longer one.
    EXPECT_TRUE(leads || Contains(takers, Concat("DESCRIBE(", window->name(), ","))) << file;
  }
}

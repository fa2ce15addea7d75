// One set of templates and texts shows each game's own golden currency.

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "tests/support/GameTest.h"
#include "ui/windows/WGWindowManager.h"

class AcornsTest : public GameTest {
 protected:
  // The names of all pictures and all texts, in lower case.
  static std::string Shown(const SceneObject* screen) {
    std::string all;
    for (const Image* image : screen->GetAllBelow<Image>()) all += ToText(image->sprite()) + "\n";
    for (const Particles* flying : screen->GetAllBelow<Particles>())
      all += ToText(flying->sprite()) + "\n";
    for (const Label* label : screen->GetAllBelow<Label>()) all += label->text() + "\n";
    return ToLower(all);
  }
};

TEST_F(AcornsTest, EachGameShowsItsOwnCurrencyAndNoOther) {
  // Each game's own word is forbidden in the other, so a template fixed to one currency fails in
  // one of the two rounds.
  const struct {
    GameId game;
    const char *own, *other;
  } cases[] = {{GameId::Lexomire, "apple", "acorn"}, {GameId::Pocketril, "acorn", "apple"}};
  for (const auto& c : cases) {
    Choose(c.game);
    App::Player()->SetLevel(60);
    App::Player()->SetStars(5);
    Enter(SceneType::Game);
    const auto expectOwn = [&](const SceneObject* screen) {
      EXPECT_TRUE(Contains(Shown(screen), c.own)) << screen->name();
      EXPECT_FALSE(Contains(Shown(screen), c.other)) << screen->name() << "\n" << Shown(screen);
      // A text that still holds this placeholder was never given the name of the currency.
      EXPECT_FALSE(Contains(Shown(screen), "#currency")) << screen->name();
    };
    for (const char* part : {"GoldenApples", "Anim_GoldCurrency_Particles"})
      expectOwn(Scenes::FindObject(part));
    expectOwn(Resources::Make("words/streak/BonusRow", nullptr));  // of the level-complete popup
    for (const char* window : {"WGGoldenApplesInfoPopup", "WGExtraWordsInfoPopup"}) {
      // Clears what is open, so that ShowNext does not leave the new window waiting behind an
      // earlier one.
      WGWindowManager::Instance()->CloseAllWindows();
      Wait(1);
      const Component* const opened = MetaGame().ShowNext(window);
      Wait(1);
      expectOwn(opened->object());
    }
  }
}

TEST_F(AcornsTest, NoTemplateNamesOneGamesCurrency) {
  // The paths come without their ending, which is why it is added again to read the file.
  for (const std::string& path : Resources::ListBelow("", ".xml"))
    EXPECT_FALSE(Contains(*Resources::Bytes(path + ".xml"), "ui/currencies/apple"))
        << path << " needs a GoldenCurrencyIcon instead";
}

// Every scene in windows of all shapes. Only what it draws is there, without its life, so that all
// of them take a few seconds.

#include "common/resources/ResourceLoader.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/graphics/Shape.h"
#include "engine/ui/layout/FitScreen.h"
#include "engine/ui/layout/SafeArea.h"
#include "tests/support/GameTest.h"
#include "ui/themes/ValleyLight.h"

#include <set>

namespace {

// Tablets and desktop windows on their side, a long phone, an upright tablet: a tenth of a pixel a
// unit is enough to see a gap.
const Vec2 kShapes[] = {{256, 192}, {342, 192}, {108, 240}, {144, 192}};

// What code puts into a place of a scene. Where a picture is chosen too, one of them stands there.
const struct {
  // Scene and filling are paths of templates; place and picture are names of objects to look for
  // below the scene. A row with an empty filling puts nothing into the place, and image counts
  // only where a picture is named, so the two Pairsnap rows only give Backdrop its sprite.
  std::string_view scene, place, filling, picture = "", image = "";
} kFillings[] = {
    {"words/flow/Scenes/Game", "Behind", "ui/background"},
    {"words/flow/Scenes/Game", "Behind", "games/forest/level/Background", "Landscape",
     "games/forest/backgrounds/alpine/level"},
    {"features/pets/Scenes/LXQPetsScene", "Screens", "features/pets/Pets/PetsScreenMain"},
    {"games/forest/Scenes/Forest", "Picture", "features/forestmap/forests/12"},
    {"games/forest/Scenes/Forest", "Picture", "features/forestmap/forests/13"},
    {"games/forest/raids/Scenes/RaidAttack@Groveline", "Screens", "features/forestmap/forests/12"},
    {"games/restaurant/rivals/Scenes/RaidAttack@Larderlux", "Screens",
     "games/restaurant/rivals/RaidScreens/LDQRaidScreenMain"},
    {"events/forestfrenzy/Scenes/ZirovoVuvovoScene", "Land", "events/forestfrenzy/Island"},
    {"games/restaurant/building/Scenes/Restaurant", "Premises",
     "games/restaurant/building/layouts/1"},
    {"games/restaurant/building/Scenes/Restaurant", "Premises",
     "games/restaurant/building/layouts/5"},
    {"games/pairs/Scenes/Lobby@Pairsnap", "", "", "Backdrop",
     "games/pairs/Collections_bg/collection_bg_00/picture"},
    {"games/pairs/Scenes/Pairs", "", "", "Backdrop",
     "games/pairs/Collections_bg/collection_bg_08/picture"},
};

// The test builds each scene with Still, gives it a window with Resize, and then asks Gap and
// CutOff what is wrong there. Gap compares pixels; CutOff looks at the places of surfaces, and so
// also finds an edge that has something else drawn behind it.
class WindowShapes : public GameTest {
 protected:
  // What the template draws, and nothing that moves or counts.
  SceneObject* Still(std::string_view path, SceneObject* parent) {
    // The test keeps root_ inactive while it calls this, so that a copy has lost its other
    // components before it is first shown.
    SceneObject* const still = SceneObject::Copy(Resources::Template(path), parent);
    // What draws stays, and what fits it to the window. A new kind of component that does either
    // has to be named here, or its part is left out of the scenes and may show up as a gap.
    for (Component* component : still->GetAllBelow<Component>(true))
      if (!(As<Image>(component) || As<Shape>(component) || As<Canvas>(component) ||
            As<FadeGroup>(component) || As<Mask>(component) || As<FitScreen>(component) ||
            As<SafeArea>(component) || As<Lit>(component)))
        SceneObject::Destroy(component);
    return still;
  }

  // The frame lets the layout follow the new size before anything is measured.
  void Resize(Vec2 pixels) {
    renderer().Resize(int(pixels.x), int(pixels.y));
    Frame();
  }

  // A point of the screen through which its background shows.
  static std::optional<Vec2> Gap() {
    // The same scene is taken before black and then before white. Where it covers the background
    // both pictures agree; where it doesn't, green rises from 0 to 255. Something half transparent
    // lets about 127 through, which is over 60 and so a gap too, while a faint shimmer is let
    // pass.
    DrawnFrame();
    Screen::SetBackground({0, 0, 0, 1});
    // Nothing may move between the two pictures, or a moving edge would look like a gap. That is
    // why Still takes away what moves.
    const Picture dark = Screen::Screenshot();
    Screen::SetBackground({1, 1, 1, 1});
    const Picture light = Screen::Screenshot();
    // The first such pixel is enough. Half a pixel leads to its middle, and the point is given in
    // the units of the design, so that it means the same in each window.
    for (int y = 0; y < dark.height(); ++y)
      for (int x = 0; x < dark.width(); ++x)
        if (light.At(x, y).g - dark.At(x, y).g > 60)
          return Screen::fit().ToDesign({float(x) + 0.5f, float(y) + 0.5f});
    return std::nullopt;
  }

  // Pictures and areas that reach from side to side on a phone, but end in mid-air here.
  static std::vector<std::string> CutOff(const SceneObject* scene) {
    // In units: the long phone's 108 pixels, at a tenth of a pixel a unit. What is narrower
    // doesn't reach across even there, so it may end anywhere.
    constexpr float kPhone = 1080;
    const Rect screen = Screen::visible();
    std::vector<std::string> cut;
    for (const Surface* surface : scene->GetAllBelow<Surface>()) {
      const Rect place = surface->object()->worldRect();
      if (place.w < kPhone) continue;
      // A unit is allowed for rounding. If the screen shows -100 to 1180, a surface from 0 to 1080
      // stops short on both sides, as 0 > -99 and 1080 < 1179; it is named once if either of these
      // sides is hard.
      if ((place.x > screen.x + 1 && HasHardSide(*surface, 0)) ||
          (place.right() < screen.right() - 1 && HasHardSide(*surface, 1)))
        cut.push_back(surface->object()->Path());
    }
    return cut;
  }

 private:
  static void DrawnFrame() { Shot(); }

  // On the left (0) or on the right (1).
  static bool HasHardSide(const Surface& surface, int side) {
    // A plain rectangle is the form Round with a radius of 0. Rounded corners and other forms may
    // end within the screen. Of a gradient the stronger end counts: 0 at the top and 0.5 at the
    // bottom is still seen.
    if (const auto* shape = As<Shape>(&surface)) {
      const float alpha = std::max(shape->colorTop().a, shape->colorBottom().a);
      return shape->color().a * alpha > 0 && shape->form() == ShapeForm::Round && !shape->radius();
    }
    // What is no Shape has to be an Image here; another kind of Surface would need a branch of its
    // own before this line.
    const SpriteRef sprite = As<Image>(&surface)->sprite();
    if (!sprite || sprite->sides || sprite->hasBorders()) return false;
    const std::optional<Picture> page = Picture::Load(sprite->texture->path());
    const Rect& uv = sprite->uv;
    // The outermost column of the sprite on its page. With uv.x 0.25, uv.w 0.5 and a page 1024
    // wide, the left one is 256 and the right one 768 - 1 = 767, the last that still belongs to
    // it.
    const int x = int((uv.x + uv.w * float(side)) * float(page->width())) - side;
    const int from = int(uv.y * float(page->height())), to = int(uv.top() * float(page->height()));
    // One pixel that is clearly there makes the side hard; a side that fades out stays at or below
    // 100.
    for (int y = from; y < to; ++y)
      if (page->At(x, y).a > 100) return true;
    return false;
  }
};

// Scenes with a row in kFillings come first, once for each row, then all others that are found
// among the resources. So a new scene is tried by itself, and needs a row only if code fills a
// place of it.
TEST_F(WindowShapes, AreFilledByEveryScene) {
  std::set<std::string_view> filled;
  const auto look = [&](const std::string& path, const auto* filling) {
    SceneObject* const scene = Still(path, root_);
    scene->Stretch();
    if (filling) {
      SceneObject* place = scene->FindBelow(filling->place);
      if (!filling->filling.empty()) place = Still(filling->filling, place);
      // Looked for in the whole scene once the filling is in, so the picture may also be a part of
      // the filling.
      if (!filling->picture.empty()) {
        SceneObject* const picture = scene->FindBelow(filling->picture);
        picture->Get<Image>()->SetSprite(filling->image);
        picture->GetOrAdd<FitScreen>();
      }
    }
    root_->SetActive(true);
    for (const Vec2 shape : kShapes) {
      Resize(shape);
      SCOPED_TRACE(
          Concat(path, " with ", filling ? filling->filling : "", " in ", shape.x, " x ", shape.y));
      if (const auto gap = Gap())
        ADD_FAILURE() << "nothing is drawn at " << gap->x << ", " << gap->y;
      for (const std::string& cut : CutOff(scene)) ADD_FAILURE() << cut << " ends in mid-air";
    }
    root_->SetActive(false);
    // At once, so that nothing of this scene lies behind the next one and hides its gaps.
    scene->DestroyNow();
  };

  // The packs lie beside the folder that holds the atlas. All are opened, as the scenes of all
  // games follow.
  const auto build = std::filesystem::path(Resources::Locate("atlas")).parent_path().parent_path();
  for (const auto& pack : std::filesystem::directory_iterator(build / "packs"))
    ResourceLoader::OpenArtAndSounds(pack.path());
  root_->SetActive(false);
  for (const auto& filling : kFillings) {
    look(std::string(filling.scene), &filling);
    filled.insert(filling.scene);
  }
  for (const std::string& file : Resources::All()) {
    if (!file.ends_with(".xml") || !Contains(file, "/Scenes/")) continue;
    // Without ".xml" the name has the form used in kFillings, so that scenes already seen there
    // are left out.
    const std::string path = file.substr(0, file.size() - 4);
    // The struct of the rows has no name, and a bare nullptr would not tell the lambda which
    // pointer it is.
    if (!filled.contains(path)) look(path, static_cast<decltype(&kFillings[0])>(nullptr));
  }
  // The background belongs to the screen, not to the scene, and would stay white for the tests
  // that follow.
  Screen::SetBackground({0, 0, 0, 1});
}

}  // namespace

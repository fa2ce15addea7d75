/*
 * Builds a sample lobby from the interface templates, draws it, saves the picture as a PNG and
 * prints the number of draw calls and triangles. It expects nothing, so its use lies in looking at
 * the picture. The atlas and the resource root have to be set before the first template is made.
 */
#include "engine/scene/Resources.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Line.h"
#include "tests/engine/ui/UiTest.h"
struct Big : UiTest {
  Big() : UiTest(1080, 1920) {}
};
// The position is set once the object has its parent, and it is meant in world units.
static SceneObject* Use(const char* t, SceneObject* p, Vec2 at) {
  auto* o = Resources::Make(t, p);
  o->SetWorldPosition(at);
  return o;
}
// The path must lead to an object with a Label, as neither step is checked.
static void Text(SceneObject* o, const char* path, const char* text) {
  o->Find(path)->Get<Label>()->SetText(text);
}
TEST_F(Big, Lobby) {
  Sprites::Load("/tmp/build/look/content/atlas");
  Resources::AddRoot("content/resources");
  Resources::Make("ui/background", root_);
  Use("ui/roundButton", root_, {84, 1836});
  Text(Use("ui/counter", root_, {900, 1836}), "Label", "1,240");
  const char* names[] = {"L", "E", "X", "O", "M", "I", "R", "E"};
  for (int i = 0; i < 8; ++i) {
    // Steps of 112 from 150 put the last of the eight tiles at 934, with every second one 30
    // higher.
    auto* t = Use("ui/tile", root_, {150.f + i * 112, 1500.f + (i % 2) * 30});
    Text(t, "Letter", names[i]);
    t->Find("Face")->Get<Image>()->SetSprite("ui/tiles/found");
    t->SetScale(0.9f);
  }
  auto* sub = Make("Sub", {100, 1340, 880, 80});
  auto* l = sub->Add<Label>();
  l->SetText("Find the words. <color=#ffd766>Grow</color> the valley.");
  l->SetSize(40);
  l->SetShadow({0, 0, 0, 0.5});
  Text(Use("ui/wideButton", root_, {540, 700}), "Label", "PLAY");
  // The same button as above with a far longer text, so the picture shows how it copes.
  Text(Use("ui/wideButton", root_, {540, 540}), "Label", "Ein sehr langer deutscher Knopf");
  Use("ui/star", root_, {300, 1150})->Find("Full")->SetActive(true);
  Use("ui/star", root_, {540, 1150});
  Text(Use("ui/progressBar", root_, {540, 1000}), "Label", "5 of 8");
  auto* card = Use("ui/row", root_, {540, 880});
  Text(card, "Title", "Daily challenge");
  Text(card, "Text", "New puzzle every day");
  auto* line = Put<Line>({540, 200, 0, 0});
  line->SetPoints({{-300, 0}, {-100, 200}, {100, 60}, {300, 180}});
  line->SetWidth(26);
  line->SetColor(Color::Hex(0x2fb0a0, 0.8f));
  // The same points as the line before, but drawn with a sprite and 100 lower.
  auto* dots = Put<Line>({540, 100, 0, 0});
  dots->SetPoints({{-300, 0}, {-100, 200}, {100, 60}, {300, 180}});
  dots->SetWidth(30);
  dots->SetSprite(Sprites::Get("ui/icons/star"));
  Frame();
  Frame();
  Screen::Screenshot().SavePng("/tmp/look/lobby.png");
  printf("calls %d triangles %d\n", renderer_->drawCalls(), renderer_->triangles());
}

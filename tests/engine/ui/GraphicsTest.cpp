/*
 * Draws images, shapes, lines, labels, particles and trails on a black screen and checks what can
 * be seen of them. Drawing tests put a component into a known rectangle, take a screenshot and
 * look either at chosen dots or, through InkOf, at the box around what was drawn. The expected
 * values follow from arithmetic on that rectangle, often the square from 200 to 400 with its
 * middle at (300, 300), with y growing upwards. Other tests check counts, mapped positions and
 * fields read from templates. Where a test runs through a table of drawings, it destroys each
 * before the next, since a screenshot shows the whole scene.
 */
#include "engine/data/Files.h"
#include "engine/data/Random.h"
#include "engine/scene/Templates.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Camera.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Line.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/graphics/Shape.h"
#include "engine/ui/graphics/TextureImage.h"
#include "engine/ui/graphics/Trail.h"
#include "tests/engine/ui/UiTest.h"

namespace {

// 40 x 20 pixels: red on the left, green on the right.
Picture TwoColours() {
  Picture picture(40, 20, kRed);
  for (int y = 0; y < 20; ++y) {
    for (int x = 20; x < 40; ++x) picture.At(x, y) = kGreen;
  }
  return picture;
}

class GraphicsTest : public UiTest {
 protected:
  static constexpr Rect kSquare{200, 200, 200, 200};
  struct Dot {
    Vec2 at;
    Rgba seen;
  };
  // One screenshot serves all the dots. Red, green and blue together may be off by 4; alpha is not
  // compared.
  static void ExpectDots(const std::vector<Dot>& dots) {
    const Picture shot = Shot();
    for (const Dot& dot : dots) {
      const Rgba pixel = PixelAt(shot, dot.at), seen = dot.seen;
      // Cards round gradients differently.
      const int off =
          std::abs(pixel.r - seen.r) + std::abs(pixel.g - seen.g) + std::abs(pixel.b - seen.b);
      EXPECT_LE(off, 4) << pixel << " at " << dot.at.x << ", " << dot.at.y;
    }
  }
};

TEST_F(GraphicsTest, ImagesCoverTheirRectangle) {
  const TextureRef texture = Texture::FromPicture(TwoColours());
  const SpriteRef plain = Sprite::Of(texture);
  // A shared sprite is const, so the borders go into a copy and `plain` stays as it was for the
  // cases without them. The first border, 20, is the left one: at that end the picture keeps its
  // own size, so red stops at 220 instead of 300.
  Sprite bordered = *plain;
  bordered.borders = {20, 0, 10, 0};
  const auto withBorders = std::make_shared<const Sprite>(bordered);

  // In numbers: the tiles are 40 wide, so 250 is red again; with its aspect kept, the 2 : 1
  // picture is 100 high and ends at 350; a fill of 0.6 stops at 320 and cuts the picture instead
  // of squeezing it, so 310 is still the green that starts at 300.
  const struct {
    const char* name;
    void (*set)(Image*);
    std::vector<Dot> dots;
    bool borders = false;
  } cases[] = {
      {"none", [](Image* i) { i->SetSprite(SpriteRef()); }, {{{300, 300}, kBlack}}},
      {"stretched",
       [](Image*) {},
       {{{220, 380}, kRed}, {{380, 220}, kGreen}, {{410, 300}, kBlack}}},
      {"sliced by itself", [](Image*) {}, {{{210, 300}, kRed}, {{230, 300}, kGreen}}, true},
      {"tiled",
       [](Image* i) { i->SetKind(ImageKind::Tiled); },
       {{{210, 210}, kRed}, {{230, 210}, kGreen}, {{250, 210}, kRed}, {{390, 390}, kGreen}}},
      {"aspect",
       [](Image* i) { i->SetKeepAspect(true); },
       {{{220, 300}, kRed}, {{300, 380}, kBlack}}},
      {"tinted",
       [](Image* i) {
         // The tint multiplies: red keeps its 1, while green is multiplied by 0 and turns black.
         i->SetColor({1, 0, 1});
       },
       {{{220, 300}, kRed}, {{380, 300}, kBlack}}},
      {"gradient",
       [](Image* i) {
         i->SetGradient({1, 1, 1}, {0, 0, 0});
       },
       {{{220, 399}, {254, 0, 0}}, {{220, 300}, {127, 0, 0}}}},
      {"half a bar",
       [](Image* i) { i->SetKind(ImageKind::Filled), i->SetFill(0.6f); },
       {{{220, 300}, kRed}, {{310, 300}, kGreen}, {{330, 300}, kBlack}}},
      {"from below",
       [](Image* i) {
         i->SetKind(ImageKind::Filled), i->SetFill(0.6f);
         i->SetFillFrom(Sprite::Fill::FromBottom);
       },
       {{{220, 330}, kBlack}, {{220, 310}, kRed}, {{380, 310}, kGreen}}},
      {"a bar keeps its end",
       [](Image* i) { i->SetKind(ImageKind::Filled), i->SetFill(0.5f); },
       {{{210, 300}, kRed}, {{290, 300}, kGreen}, {{310, 300}, kBlack}},
       true},
      {"a quarter of a ring",
       [](Image* i) {
         // A quarter, starting at the top and going round to the right, leaves just the upper
         // right part.
         i->SetKind(ImageKind::Filled), i->SetFill(0.25f);
         i->SetFillFrom(Sprite::Fill::Clockwise);
       },
       {{{350, 350}, kGreen}, {{350, 250}, kBlack}, {{250, 350}, kBlack}}},
      {"empty bar",
       [](Image* i) { i->SetKind(ImageKind::Filled), i->SetFill(0); },
       {{{201, 300}, kBlack}},
       true},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    Image* image = Put<Image>(kSquare);
    image->SetSprite(test.borders ? withBorders : plain);
    test.set(image);
    ExpectDots(test.dots);
    image->object()->DestroyNow();
  }
}

TEST_F(GraphicsTest, ShapesLinesAndPicturesShow) {
  // Points given to a line count from the square's middle, so {-100, 0} lies at (200, 300). In the
  // round case, a radius of 80 puts the corner's centre at (280, 280); (210, 210) is 99 away from
  // it and stays black.
  const struct {
    const char* name;
    void (*add)(SceneObject* square);
    std::vector<Dot> dots;
  } cases[] = {
      {"round",
       [](SceneObject* square) { square->Add<Shape>()->SetRadius(80); },
       {{{300, 300}, kWhite}, {{205, 300}, kWhite}, {{210, 210}, kBlack}}},
      {"gradient",
       [](SceneObject* square) {
         square->Add<Shape>()->SetGradient({1, 0, 0}, {0, 0, 1});
       },
       {{{300, 300}, {127, 0, 128}}}},
      {"ring",
       [](SceneObject* square) {
         auto* ring = square->Add<Shape>();
         ring->SetForm(ShapeForm::Ring);
         // The band reaches 20 inwards from the edge: 210 is in it, 230 is not.
         ring->SetThickness(20);
       },
       {{{210, 300}, kWhite}, {{300, 390}, kWhite}, {{230, 300}, kBlack}, {{300, 300}, kBlack}}},
      {"line",
       [](SceneObject* square) {
         square->Add<Line>()->SetPoints({{-100, 0}, {0, 0}, {0, 100}});
       },
       {{{200, 300}, kWhite}, {{300, 380}, kWhite}, {{250, 350}, kBlack}, {{380, 300}, kBlack}}},
      {"line of sprites",
       [](SceneObject* square) {
         auto* line = square->Add<Line>();
         // The sprite repeats every 40 units: red from 200, green from 220, red again from 240.
         line->SetPoints({{-100, 0}, {100, 0}});
         line->SetSprite(Sprite::Of(Texture::FromPicture(TwoColours())));
       },
       {{{210, 300}, kRed}, {{230, 300}, kGreen}, {{250, 300}, kRed}, {{300, 320}, kBlack}}},
      {"sprites that have run half their length",
       [](SceneObject* square) {
         auto* line = square->Add<Line>();
         line->SetPoints({{-100, 0}, {0, 0}, {100, 0}});
         line->SetSprite(Sprite::Of(Texture::FromPicture(TwoColours())));
         // Half a second at a scroll of 1 moves the sprites by half their length, so red and green
         // change places.
         line->scroll = 1;
         World::Frame(0.5);
       },
       {{{210, 300}, kGreen}, {{230, 300}, kRed}, {{390, 300}, kRed}, {{410, 300}, kBlack}}},
      {"line of two widths and colours",
       [](SceneObject* square) {
         auto* line = square->Add<Line>();
         // Width and colour change with the length, not with the number of points: halfway along,
         // at 300, the line is 45 wide and purple, although the middle point is only a quarter of
         // the way. The ends are round, which is why (190, 325), outside the first point, is red.
         line->SetPoints({{-100, 0}, {-50, 0}, {100, 0}});
         line->SetWidths(80, 10);
         line->SetColors({1, 0, 0}, {0, 0, 1});
       },
       {{{190, 325}, kRed},
        {{299, 315}, {128, 0, 127}},
        {{402, 300}, kBlue},
        {{390, 315}, kBlack}}},
      {"part of a picture",
       [](SceneObject* square) {
         auto* image = square->Add<TextureImage>();
         image->SetPicture(Texture::FromPicture(TwoColours()));
         // The right half of the picture, so the square is green throughout; the radius of 100
         // makes it a circle, which leaves (215, 215) out.
         image->SetArea({0.5f, 0, 0.5f, 1});
         image->SetRadius(100);
       },
       {{{300, 300}, kGreen}, {{210, 300}, kGreen}, {{215, 215}, kBlack}}},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    SceneObject* square = Make("Square", kSquare);
    test.add(square);
    ExpectDots(test.dots);
    square->DestroyNow();
  }
}

// The box around everything that is not black.
Rect InkOf(const Picture& shot) {
  Rect ink;
  for (int y = 0; y < shot.height(); ++y) {
    for (int x = 0; x < shot.width(); ++x) {
      // Looks at red alone, so white and red ink count, while green and blue do not.
      if (shot.At(x, y).r < 64) continue;
      const Vec2 at = Screen::fit().ToDesign({float(x), float(y)});
      // A width of 0 means that nothing has been found yet; callers take it for an empty picture.
      if (ink.w == 0) ink = {at.x, at.y, 1, 1};
      // Taken before x and y move, because right() and top() are worked out from them.
      const float right = std::max(ink.right(), at.x), top = std::max(ink.top(), at.y);
      ink.x = std::min(ink.x, at.x), ink.y = std::min(ink.y, at.y);
      ink.w = right - ink.x, ink.h = top - ink.y;
    }
  }
  return ink;
}

TEST_F(GraphicsTest, ItalicsLeanAndOutlinesWiden) {
  Label* label = Put<Label>({200, 200, 600, 400});
  label->SetSize(200);
  label->SetText("l");
  const Rect upright = InkOf(Shot());
  label->SetText("<i>l</i>");
  const Rect leaning = InkOf(Shot());
  EXPECT_GT(leaning.right(), upright.right() + 10);
  EXPECT_NEAR(leaning.h, upright.h, 2);
  label->SetText("l");
  label->SetItalic(true);
  EXPECT_EQ(InkOf(Shot()), leaning);

  label->SetOutline(10);
  label->SetOutlineColor({1, 0, 0});
  const Picture outlined = Shot();
  // The outline adds 10 above and 10 below; being red, it counts for InkOf.
  EXPECT_NEAR(InkOf(outlined).h, upright.h + 20, 4);
  EXPECT_EQ(PixelAt(outlined, leaning.centre()), kWhite);
  EXPECT_EQ(PixelAt(outlined, leaning.centre() + Vec2{18, 0}), kRed);
}

TEST_F(GraphicsTest, LabelsSetTheirTextInTheRectangle) {
  Label* label = Put<Label>({200, 200, 600, 400});
  label->SetText("Hi there");
  const Rect middle = InkOf(Shot());
  EXPECT_NEAR(middle.centre().x, 500, 6);
  EXPECT_NEAR(middle.centre().y, 400, 12);
  EXPECT_NEAR(middle.w, label->wantedSize().x, 8);

  label->SetAlign(TextAlign::Left);
  label->SetVertical(TextAnchor::Top);
  const Rect corner = InkOf(Shot());
  EXPECT_NEAR(corner.x, 200, 6);
  EXPECT_NEAR(corner.top(), 590, 12);

  label->SetText("Hi <color=#00ff00>there</color>");
  EXPECT_LT(InkOf(Shot()).w, middle.w / 2);  // green ones do not count there
  label->SetRich(false);
  // Now the tags are text themselves and need room.
  EXPECT_GT(label->wantedSize().x, middle.w * 2);
  label->SetText("");
  EXPECT_EQ(InkOf(Shot()).w, 0);

  label->SetRich(true);
  label->SetText("One line that is far too long for the width it gets");
  const Vec2 line = label->wantedSize(), wrapped = label->wantedSize(300);
  EXPECT_LE(wrapped.x, 300);
  EXPECT_GT(wrapped.y, 2 * line.y);
}

TEST_F(GraphicsTest, ParticlesComeAndGo) {
  Particles* particles = Put<Particles>(kSquare);
  particles->SetSprite(Sprite::Of(Texture::FromPicture(Picture(8, 8, kWhite))));
  EXPECT_EQ(particles->count(), 0u);
  particles->Burst(10);
  Frame();
  EXPECT_EQ(particles->count(), 10u);
  EXPECT_GT(InkOf(Screen::Screenshot()).w, 0);
  for (int i = 0; i < 14; ++i) Frame(0.1);  // a life of 1 s and a quarter
  EXPECT_EQ(particles->count(), 0u);
  EXPECT_EQ(InkOf(Shot()).w, 0);

  particles->rate = 20;
  particles->loop = false;
  particles->duration = 0.5f;
  particles->Play();
  for (int i = 0; i < 7; ++i) Frame(0.1);
  // 20 a second for half a second makes 10, and after 0.7 s none has come to the end of its life.
  EXPECT_EQ(particles->count(), 10u);
}

TEST_F(GraphicsTest, OnlyCarriedParticlesGoWhereTheirObjectGoes) {
  for (const bool carried : {false, true}) {
    Particles* particles = Put<Particles>(kSquare);
    // Without a speed of its own, a particle moves only if its object takes it along. The object
    // jumps by 700 with no frame run in between, so position() has to follow at once.
    particles->speed = 0;
    particles->carried = carried;
    particles->Burst(1);
    const Vec2 thrown = particles->position(0);
    EXPECT_TRUE(particles->object()->worldRect().Contains(thrown));
    particles->object()->SetAnchored(particles->object()->anchored() + Vec2{0, 700});
    EXPECT_NEAR(particles->position(0).y, thrown.y + (carried ? 700 : 0), 0.01f);
  }
}

TEST_F(GraphicsTest, EachFlyingParticleArrivesOnce) {
  const struct {
    const char* name;
    void (*meanwhile)(SceneObject* from, SceneObject* target);
    bool on = true;
  } cases[] = {
      {"undisturbed", [](SceneObject*, SceneObject*) {}},
      {"target gone", [](SceneObject*, SceneObject* target) { target->Destroy(); }},
      {"switched off", [](SceneObject* from, SceneObject*) { from->SetActive(false); }},
      {"destroyed", [](SceneObject* from, SceneObject*) { from->Destroy(); }},
      {"off from the start", [](SceneObject*, SceneObject*) {}, false},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.name);
    Particles* particles = Put<Particles>(kSquare);
    SceneObject* target = Make("Target", {800, 1800, 80, 80});
    std::vector<int> left;
    // Told at each arrival how many are still on their way, so three particles give 2, 1, 0. A
    // listener that waits for the 0 gets it in each case, also when the object or the target goes
    // away midway.
    particles->arrived.Add([&](int onTheirWay) { left.push_back(onTheirWay); });
    particles->object()->SetActive(test.on);
    particles->FlyTo(target, 3, 1);
    for (int i = 0; i < 6; ++i) Frame(0.1);
    test.meanwhile(particles->object(), target);
    for (int i = 0; i < 6; ++i) Frame(0.1);
    EXPECT_EQ(left, (std::vector{2, 1, 0}));
  }
}

TEST_F(GraphicsTest, TrailsFollowAndFade) {
  Trail* trail = Put<Trail>(kSquare);
  Frame();
  for (int i = 0; i < 10; ++i) {
    // The last step ends at 480; the round end reaches about 10 further.
    trail->object()->SetWorldPosition({300 + i * 20.f, 300});
    Frame();
  }
  const Rect ink = InkOf(Screen::Screenshot());
  EXPECT_NEAR(ink.right(), 490, 6);  // with its round end
  EXPECT_GT(ink.w, 80);
  Frame(1);
  EXPECT_EQ(InkOf(Shot()).w, 0);
}

TEST_F(GraphicsTest, CamerasMapPlacesAndTakeSnapshots) {
  auto* whole = Put<Camera>(Screen::visible());
  auto* part = Put<Camera>({270, 480, 540, 960});
  EXPECT_EQ(whole->ToScreen({100, 200}), (Vec2{100, 200}));
  EXPECT_EQ(part->ToScreen({270, 480}), (Vec2{0, 0}));
  EXPECT_EQ(part->ToWorld(part->ToScreen({300, 500})), (Vec2{300, 500}));

  Shape* shape = Put<Shape>({270, 480, 270, 960});  // the left half of what `part` sees
  Put<Shape>(Screen::visible())->SetColor({1, 0, 0});
  // Only the object handed over is drawn: the red shape that covers the whole screen stays out, so
  // beyond pixel 27 of 54, where the white one ends, the snapshot is transparent.
  const TextureRef snapshot = part->Snapshot(shape->object(), 54, 96);
  const Picture picture = renderer().Read(*snapshot);
  EXPECT_EQ(picture.At(10, 48), kWhite);
  EXPECT_EQ(picture.At(40, 48).a, 0);
}

TEST_F(GraphicsTest, SpritesComeByName) {
  const std::string folder = testing::TempDir() + "sprites";
  Files::MakeFolder(folder);
  // Half the pixels at half as many pixels a unit make the same size: 8 / 1 and 4 / 0.5 are both 8
  // units.
  for (const auto& [file, scale, side] : {std::tuple{"ui", 1, 8}, {"ui@half", 2, 4}}) {
    Picture(side, side, kWhite).SavePng(Concat(folder, "/", file, ".png"));
    // The scale is in pixels a unit: only its ratio matters here.
    Files::Write(Concat(folder, "/", file, ".atlas"),
                 Format("page {}.png {} {} {}\nsprite ui/dot 0 0 {} {} 0 0 0 0\n", file, side, side,
                        1.0 / scale, side, side));
  }
  Sprites::Clear();
  for (const auto& [width, pixels] : {std::pair{540, 4}, {1080, 8}}) {
    // The file is chosen to suit the screen, so the resize and a frame come before Load: a width
    // of 540 takes "ui@half", 1080 takes "ui".
    renderer().Resize(width, width * 16 / 9);
    Frame();
    ASSERT_TRUE(Sprites::Load(folder));
    const SpriteRef dot = Sprites::Get("ui/dot");
    ASSERT_TRUE(dot);
    EXPECT_EQ(dot->texture->width(), pixels);
    EXPECT_EQ(dot->size, (Vec2{8, 8}));
    EXPECT_EQ(ToText(dot), "ui/dot");
  }
  LogCapture log;
  EXPECT_FALSE(Sprites::Get("ui/none"));
  EXPECT_FALSE(Sprites::Get("ui/none"));
  EXPECT_EQ(log.lines().size(), 1u);
  // Loaded sprites outlive a test, so this one takes its own out again.
  Sprites::Clear();
}

// Every field that the README promises, once.
TEST_F(GraphicsTest, TemplatesFillAllFields) {
  const char* const text = R"(<object name="All">
    <Image kind="Filled" fill="0.5" fillFrom="Ring" keepAspect="true" colorTop="#ff0000"
           colorBottom="#00ff00" color="#ffffff80" touch="false" sprite=""/>
    <Shape form="Ring" radius="4" thickness="3" colorTop="#ffffff" colorBottom="#000000"/>
    <Label text="PLAY" size="50" minSize="30" align="Centre" vertical="Top" wrap="false"
           lineSpacing="1.2" letterSpacing="2" outline="3" outlineColor="#000000" shadow="#00000080"
           ellipsis="true" rich="false" font=""/>
    <Line width="5" points="0 0, 10 10" sprite=""/>
    <Trail width="5" seconds="1" colorEnd="#ffffff00"/>
    <Particles sprite="" rate="1" burst="2" life="3" speed="4" spread="5" gravity="6" sizeStart="7"
               sizeEnd="8" colorEnd="#ffffff" spin="9" playing="false" loop="false" duration="2"
               carried="true"/>
    <TextureImage area="0 0 0.5 1" radius="10"/>
    <Canvas order="1" visible="true"/>
    <FadeGroup alpha="0.5" takesInput="false" blocksInput="false" alone="true"/>
    <Mask/>
    <SafeArea left="true" bottom="true" right="true" top="false"/>
    <FitScreen mode="Inside"/>
    <Camera/>
  </object>)";
  std::vector<TemplateFault> faults;
  SceneObject* all = Templates::Read(text, "all.xml", &faults);
  // Faults are shown one by one with their line, so that a field which was not accepted can be
  // found in the text.
  for (const TemplateFault& fault : faults) ADD_FAILURE() << fault.line << ": " << fault.what;
  ASSERT_TRUE(all);
  SceneObject* copy = SceneObject::Copy(all, root_);
  EXPECT_EQ(copy->Get<Label>()->text(), "PLAY");
  // The last two digits of the colour, 80, are the alpha: 128 of 255.
  EXPECT_EQ(copy->Get<Image>()->color().a, 128 / 255.f);
  EXPECT_EQ(copy->Get<Line>()->points().size(), 2u);
  Frame();
  all->Destroy();
}

TEST_F(GraphicsTest, AGroundGoesOnToBothSidesOfTheScreen) {
  // Four stripes of ten pixels each. The left two go on to the left of the ground, the right two
  // to the right.
  const Rgba colours[] = {kRed, kBlue, kWhite, kGreen};
  Picture beyond(40, 20);
  for (int y = 0; y < 20; ++y)
    for (int x = 0; x < 40; ++x) beyond.At(x, y) = colours[x / 10];
  Sprite land = *Sprite::Of(Texture::FromPicture(TwoColours()));
  land.sides = Sprite::Of(Texture::FromPicture(beyond));
  // The ground reaches from 440 to 640, and a strip is 100 wide. Going left from 440 the colours
  // are red, blue, then mirrored blue, red, and so on to the screen's edge; going right from 640
  // they are green, white, white, green.
  Image* const image = Put<Image>({440, 200, 200, 200});
  image->SetSprite(std::make_shared<const Sprite>(land));
  // A strip is half as wide as the ground, and each is the mirror image of the one before.
  ExpectDots({{{460, 300}, kRed},
              {{430, 300}, kRed},
              {{370, 300}, kBlue},
              {{310, 300}, kBlue},
              {{260, 300}, kRed},
              {{10, 300}, kRed},
              {{620, 300}, kGreen},
              {{650, 300}, kGreen},
              {{710, 300}, kWhite},
              {{770, 300}, kWhite},
              {{820, 300}, kGreen},
              {{1070, 300}, kGreen},
              {{430, 420}, kBlack}});
}

TEST_F(GraphicsTest, TweensReachColourFillAndFade) {
  Image* image = Put<Image>(kSquare);
  Tween::Tint(image->object(), {1, 0, 0, 1}, 0.1f);
  Tween::Fill(image->object(), 0.25f, 0.1f);
  // 0.5 s for two tweens of 0.1 s on one object: both are long over and must have stopped exactly
  // at their targets.
  for (int i = 0; i < 5; ++i) Frame(0.1);
  EXPECT_EQ(image->color(), (Color{1, 0, 0, 1}));
  EXPECT_EQ(image->fill(), 0.25f);
}

}  // namespace

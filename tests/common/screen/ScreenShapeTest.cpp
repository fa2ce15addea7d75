#include "common/controls/InputEventsHandler.h"
#include "common/controls/InputFieldPlus.h"
#include "common/effects/DestroyHelpers.h"
#include "common/pictures/TextureScrollUV.h"
#include "common/screen/CCamera.h"
#include "common/screen/CameraManagerPanelry.h"
#include "common/screen/ScreenCast.h"
#include "common/screen/ScreenShape.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Canvas.h"
#include "tests/support/GameTest.h"

using ScreenShapeTest = GameTest;

TEST_F(ScreenShapeTest, CamerasKeepTheDesignInSight) {
  struct Case {
    bool landscape;
    Vec2 screen, half, seen;
  };
  auto* camera = SceneObject::Make("Camera")->Add<CCamera>();
  int fits = 0;
  camera->onScreenSizeChanged.Add(camera, [&] { ++fits; });
  for (const Case& c : {Case{false, {500, 1100}, {200, 400}, {400, 880}},
                        Case{false, {600, 800}, {200, 300}, {450, 600}},
                        Case{false, {500, 900}, {200, 360}, {400, 720}}}) {
    camera->minWidth = camera->maxWidth = 400;
    camera->minHeight = 600;
    camera->maxHeight = 800;
    renderer().Resize(int(c.screen.x), int(c.screen.y));
    Frames(3);
    EXPECT_FLOAT_EQ(camera->width(), c.half.x);
    EXPECT_FLOAT_EQ(camera->height(), c.half.y);
    EXPECT_FLOAT_EQ(camera->seen().x, c.seen.x);
    EXPECT_FLOAT_EQ(camera->object()->height(), c.seen.y);
  }
  EXPECT_EQ(fits, 3);
}

TEST_F(ScreenShapeTest, LayoutsFollowTheShape) {
  struct Layouts : BasedOnResolution {
    std::string applied;
    void Apply17x10() override { applied = "17:10"; }
    void Apply16x9() override { applied = "16:9"; }
    void Apply16x10() override { applied = "16:10"; }
    void Apply3x2() override { applied = "3:2"; }
    void Apply4x3() override { applied = "4:3"; }
  };
  struct Case {
    int width, height;
    std::string applied;
    float scale;
  };
  for (const Case& c : {Case{1600, 900, "16:9", 1.2f}, Case{1700, 1000, "17:10", 1.2f},
                        Case{1600, 1000, "16:10", 1.2f}, Case{1500, 1000, "3:2", 1.2f},
                        Case{1165, 1000, "4:3", 1.1f}, Case{500, 1000, "4:3", 1}}) {
    renderer().Resize(c.width, c.height);
    Frame();
    auto* layouts = SceneObject::Make("Layouts")->Add<Layouts>();
    auto* scale = layouts->object()->Add<ScaleBasedOnAspectRatio>();
    scale->onlyUpdateOnce = true;
    const Ref<Component> once = scale;
    Frame();
    EXPECT_EQ(layouts->applied, c.applied);
    EXPECT_NEAR(layouts->object()->scale().x, c.scale, 0.001f);
    EXPECT_FALSE(once);
  }
}

TEST_F(ScreenShapeTest, OverlaysHideScreensAndBringThemBack) {
  std::vector<Canvas*> canvases;
  for (int i = 0; i < 3; ++i) {
    canvases.push_back(SceneObject::Make("Screen")->Add<Canvas>());
    canvases[i]->object()->Add<CameraOperatorPanelry>();
  }
  const auto shown = [&] {
    std::string shown;
    for (const Canvas* canvas : canvases) shown += canvas->visible() ? 'x' : '-';
    return shown;
  };
  CameraManagerPanelry::DisableSnapshottedCameras();
  EXPECT_EQ(shown(), "xxx");
  canvases[1]->SetVisible(false);
  CameraManagerPanelry::TakeCameraStateSnapshot();
  CameraManagerPanelry::DisableSnapshottedCameras();
  EXPECT_EQ(shown(), "---");
  canvases[2]->SetVisible(true);  // belongs to the first overlay, say
  CameraManagerPanelry::TakeCameraStateSnapshot();
  CameraManagerPanelry::DisableSnapshottedCameras();
  EXPECT_EQ(shown(), "---");
  CameraManagerPanelry::RestoreCameraStateSnapshot();
  EXPECT_EQ(shown(), "--x");
  CameraManagerPanelry::RestoreCameraStateSnapshot();
  EXPECT_EQ(shown(), "x-x");
}

TEST_F(ScreenShapeTest, PlacesAreCastBetweenCameras) {
  ScreenCast::gameCamera = Put<Camera>({0, 0, 540, 960});  // sees a quarter of the screen
  const Vec2 tile{270, 480}, onScreen{540, 960};
  EXPECT_EQ(ScreenCast::GetObjectPosition(ScreenCastMode::GameToPopup, tile), onScreen);
  EXPECT_EQ(ScreenCast::GetObjectPosition(ScreenCastMode::PopupToGame, onScreen), tile);
}

TEST_F(ScreenShapeTest, DragsAddUpToPartsOfTheWidth) {
  float sum = 0;
  auto* surface = Pad("Surface", {0, 0, 1080, 1920})->Add<InputEventsHandler>();
  surface->HandleDragAction.Add(surface, [&](float part) { sum += part; });
  Swipe({800, 500}, {260, 900});
  EXPECT_NEAR(sum, -0.5f, 0.001f);
}

TEST_F(ScreenShapeTest, FieldsTakeOnlyWhatIsAllowed) {
  InputFieldPlus field;
  field.Punctuation = field.WhiteSpace = false;
  field.Additional = "-ß €";
  for (const char* letter : {"a", "Ä", "я", "7", "-", "€"})
    EXPECT_TRUE(field.MyValidate(letter)) << letter;
  for (const char* letter : {".", "+", "¿", "\t"}) EXPECT_FALSE(field.MyValidate(letter)) << letter;
  field.Punctuation = field.WhiteSpace = true;
  EXPECT_TRUE(field.MyValidate("."));
  EXPECT_TRUE(field.MyValidate("\t"));
  EXPECT_FALSE(field.MyValidate("+"));  // a symbol
}

TEST_F(ScreenShapeTest, WhatLeavesTheWorldIsDestroyed) {
  SceneObject* edge = Make("Edge", {0, 0, 1080, 100});
  edge->Add<BoxCollider>()->trigger = true;
  edge->Add<DestroyByBoundary>();
  const Ref<SceneObject> ball = Make("Ball", {500, 300, 50, 50});
  ball->Add<CircleCollider>();
  ball->Add<Body>();
  for (int i = 0; i < 120 && ball; ++i) Frame();
  EXPECT_FALSE(ball);

  const Ref<SceneObject> shy = SceneObject::Make("Shy");
  shy->Add<DestroyOnDisable>();
  shy->SetActive(false);
  EXPECT_FALSE(shy);
}

TEST_F(ScreenShapeTest, DriftingPicturesRepeat) {
  DrawFrames();
  constexpr Rgba kRed{255, 0, 0}, kBlue{0, 0, 255};
  Picture halves(64, 1, kRed);
  for (int x = 32; x < 64; ++x) halves.At(x, 0) = kBlue;
  auto* picture = Put<TextureScrollUV>({0, 0, 400, 400});
  picture->SetPicture(Texture::FromPicture(std::move(halves)));
  picture->scrollSpeed = {0.3f, 0};
  Frame(0);
  for (int i = 0; i < 10; ++i) Frame(0.2);  // 0.6
  EXPECT_NEAR(picture->area().x, 0.6f, 0.001f);
  const Picture shot = Screen::Screenshot();
  EXPECT_EQ(PixelAt(shot, {60, 200}), kBlue);
  EXPECT_EQ(PixelAt(shot, {260, 200}), kRed);  // begins again
  for (int i = 0; i < 7; ++i) Frame(0.2);
  EXPECT_NEAR(picture->area().x, 0, 0.001f);
}

/*
 * Runs clocks, progress bars, shaking, glows, gradients and particles frame by frame and looks at
 * the outcome. Most tests set the fields of a component, start it, and compare a moment before an
 * expected event with one after it, at 60 frames a second. Gradients and rays are judged by pixels
 * of the drawn picture instead. Several tests also interrupt an effect or start it again, since it
 * must leave its object at rest and still report its end.
 */
#include "common/effects/CRotate.h"
#include "common/effects/GenericMovingObject.h"
#include "common/effects/Glow.h"
#include "common/effects/ParticleAttraction.h"
#include "common/effects/ParticlePositionToPoint.h"
#include "common/effects/shake.h"
#include "common/meters/ExtraProgress.h"
#include "common/meters/TimerText.h"
#include "common/pictures/UIGradient.h"
#include "common/pictures/UIRadialRays.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "tests/support/GameTest.h"

using EffectsTest = GameTest;

TEST_F(EffectsTest, ClocksShowWhatTheyAreTold) {
  struct Case {
    int seconds;
    bool hour, zeroes, minute, second;
    const char* text;
  };
  // 3725 seconds are 1 hour, 2 minutes and 5 seconds. Without hours the clock shows 02:05 and
  // doesn't fold the hour into the minutes. Without hour zeroes the hours vanish only when there
  // are none.
  for (const Case& c :
       {Case{-5, false, true, true, true, "00:00"}, Case{3725, true, true, true, true, "01:02:05"},
        Case{3725, false, true, true, true, "02:05"}, Case{125, true, false, true, true, "02:05"},
        Case{3600, true, false, true, true, "01:00:00"},
        Case{3725, true, true, true, false, "01:02"},
        Case{90000, true, true, true, true, "25:00:00"}}) {
    auto* const label = Put<Label>({0, 0, 100, 50});
    auto* const timer = label->object()->Add<TimerText>();
    timer->showHour = c.hour;
    timer->showHourZeroes = c.zeroes;
    timer->showMinute = c.minute;
    timer->showSecond = c.second;
    timer->SetTime(c.seconds);
    EXPECT_EQ(label->text(), c.text);
  }
}

TEST_F(EffectsTest, CountdownsEndOnceAndCanGoOn) {
  auto* const label = Put<Label>({0, 0, 100, 50});
  auto* const timer = label->object()->Add<TimerText>();
  int ended = 0;
  timer->countUp = false;
  // Starts the clock again from within its own callback, but only the first time, or it would
  // never stop.
  timer->onCountDownComplete = [&] {
    if (++ended > 1) return;
    timer->SetTime(1);
    timer->Run();
  };
  timer->SetTime(2);
  timer->Run();
  Frames(130);
  EXPECT_EQ(label->text(), "00:00");
  // Zero is already showing after 130 frames, but the end is reported only after that last second
  // has passed too.
  EXPECT_EQ(ended, 0);
  Frames(60);
  EXPECT_EQ(ended, 1);
  timer->object()->SetActive(false);
  EXPECT_FALSE(timer->isRunning());
  timer->object()->SetActive(true);
  // Takes the time far below zero; the countdown must still end, and just once.
  timer->AddTime(-10);
  timer->Run();
  Frames(200);
  EXPECT_EQ(ended, 2);
  EXPECT_FALSE(timer->isRunning());
}

TEST_F(EffectsTest, BarsAreAsLongAsTheirPart) {
  SceneObject* const track = Make("Track", {0, 0, 200, 20});
  auto* const bar = Make("Bar", {0, 0, 120, 20}, track)->Add<ExtraProgressFlexible>();
  bar->sourceTransform = track;
  bar->SetCurrent(3);
  EXPECT_EQ(bar->object()->width(), 120);  // no target yet
  bar->target = 10;
  // Width is value / target of the track's 200, so 4 of 10 gives 80. Values outside 0 to 10 are
  // held at the ends.
  for (const auto& [value, width] :
       {std::pair{4.f, 80.f}, {15.f, 200.f}, {-1.f, 0.f}, {5.f, 100.f}}) {
    bar->SetCurrent(value);
    EXPECT_FLOAT_EQ(bar->object()->width(), width);
  }
  track->SetSize({400, 20});
  // The bar follows its track without another SetCurrent(): half of 400 is 200.
  Frame();
  EXPECT_FLOAT_EQ(bar->object()->width(), 200);
  EXPECT_EQ(bar->object()->height(), 20);
}

namespace {
struct Listener : Component {
  shake* heard = nullptr;
  void Shaken(ShakeNotice& notice) { heard = notice.sender; }
};
// Makes the method known by its name, since the shaker is given only the text "Shaken" to call.
DESCRIBE_AS("ShakeListener", Listener, Component) {
  FUNCTIONS(Shaken);
}
}  // namespace

TEST_F(EffectsTest, ShakenObjectsComeBack) {
  SceneObject* const object = Make("Shaken", {100, 100, 50, 50});
  const Vec2 place = object->position();
  auto* const listener = Make("Listener", {0, 0, 10, 10})->Add<Listener>();
  auto* const shaker = object->Add<shake>();
  shaker->shakePosition = shaker->shakeRotate = true;
  shaker->rotationMagnitude = 20;
  shaker->positionEventReceiver = listener->object();
  shaker->positionCallWhenFinished = "Shaken";
  shaker->startDelay = 0.5f;
  shaker->Shake();
  // The delay of 0.5 seconds is 30 frames: nothing moves at frame 25, and by frame 40 it shakes.
  Frames(25);
  EXPECT_EQ(object->position(), place);
  Frames(15);
  EXPECT_NE(object->position(), place);
  EXPECT_NE(object->rotation(), 0);
  EXPECT_FALSE(listener->heard);
  Frames(60);
  EXPECT_EQ(object->position(), place);
  EXPECT_EQ(object->rotation(), 0);
  EXPECT_EQ(listener->heard, shaker);

  // Starts without the delay: 20 frames are fewer than the 30 it would have waited.
  shaker->ShakeNow();
  Frames(20);
  EXPECT_NE(object->rotation(), 0);
  // Switching it off in mid-shake must put it back at once, with no further frame.
  object->SetActive(false);
  EXPECT_EQ(object->position(), place);
  EXPECT_EQ(object->rotation(), 0);
}

TEST_F(EffectsTest, GlowBreathesAndRotationGoesOn) {
  SceneObject* const object = Make("Star", {100, 100, 50, 50});
  auto* const glow = object->Add<Glow>();
  object->Add<CRotate>()->speed = -90;
  glow->cycleDuraton = 1;
  // Switching off and on starts the glow afresh with the duration just set.
  object->SetActive(false);
  object->SetActive(true);
  Frames(30);
  EXPECT_NEAR(object->Get<FadeGroup>()->alpha(), 0.5f, 0.02f);
  Frames(31);
  EXPECT_NEAR(object->Get<FadeGroup>()->alpha(), 1, 0.02f);
  // 61 frames have passed at -90 degrees a second, which makes -91.5.
  EXPECT_NEAR(object->rotation(), -90 * 61 / 60.f, 2);
}

TEST_F(EffectsTest, GradientsRunAtAnyAngle) {
  // On plain white the pixels show the gradient's own colours.
  const Picture white(4, 4, {255, 255, 255, 255});
  auto* const image = Put<UIGradient>({200, 200, 400, 200});
  image->SetSprite(Sprite::Of(Texture::FromPicture(white)));
  image->SetColor1({1, 0, 0, 1});
  image->SetColor2({0, 0, 1, 1});
  const auto isRed = [](Vec2 place) { return PixelAt(place).r > 128; };
  // At angle 0 the first colour is at the top; at 90 it is at the right.
  EXPECT_TRUE(isRed({400, 380}));
  EXPECT_FALSE(isRed({400, 220}));
  image->SetAngle(90);
  EXPECT_TRUE(isRed({580, 300}));
  EXPECT_FALSE(isRed({220, 300}));

  auto* const spinner = image->object()->Add<UIGradientSpinner>();
  spinner->angleIncrement = 100;
  Frames(62);
  image->SetAngle(175);
  // The spinner turns in steps, so this waits up to 12 frames for the next one. 175 + 100 = 275 is
  // then wrapped to -85.
  for (int frame = 0; frame < 12 && image->angle() == 175; ++frame) Frames(1);
  EXPECT_EQ(image->angle(), -85);
}

TEST_F(EffectsTest, RaysStandAroundTheMiddle) {
  Put<UIRadialRays>({200, 200, 400, 400});
  const Vec2 centre{400, 400};
  const Picture shot = Shot();
  const float step = 360.f / 16;
  // Sixteen rays are 22.5 degrees apart. Sampling every 11.25 degrees hits a ray at even numbers
  // and a gap at odd ones.
  for (int i = 0; i < 32; ++i) {
    const float angle = float(i) * step / 2 * 3.14159265f / 180;
    const Vec2 place = centre + Vec2{std::cos(angle), std::sin(angle)} * 180;
    EXPECT_EQ(PixelAt(shot, place).r > 128, i % 2 == 0) << i;
  }
}

TEST_F(EffectsTest, CollectedThingsFlyToTheirButton) {
  SceneObject* const button = Make("Button", {900, 1700, 100, 100});
  auto* const ball = Make("Ball", {100, 100, 100, 100})->Add<GenericMovingObject>();
  ball->itemGroup = Make("Group", {100, 100, 100, 100}, ball->object());
  ball->item = Make("Item", {100, 100, 100, 100}, ball->itemGroup);
  // Without Init() there is no button to fly to, so the group has to stay with its ball.
  ball->Collect();
  Frames(5);
  EXPECT_EQ(ball->itemGroup->parent(), ball->object());  // nowhere to go
  ball->Init(button);
  ball->Collect();
  Frame();
  EXPECT_NEAR(ball->itemGroup->worldPosition().x, 150, 0.1f);
  Frames(76);
  EXPECT_NEAR(ball->itemGroup->worldPosition().DistanceTo(button->worldPosition()), 0, 1);
  EXPECT_FALSE(ball->item->active());
  Frames(15);
  EXPECT_FALSE(ball->object()->active());
  // After landing, nothing that belonged to the ball may be left under the button.
  ball->Remove();
  Frame();
  EXPECT_TRUE(button->children().empty());
}

TEST_F(EffectsTest, ParticlesThatSomebodyElsePlaysEndAtThePoint) {
  auto* const particles = Put<Particles>({100, 100, 50, 50});
  SceneObject* const point = Make("Point", {800, 800, 10, 10});
  particles->object()->Add<ParticlePositionToPoint>()->SetAttractionPoint(point);
  particles->burst = 1;
  particles->loop = false;
  // The second round shows that a repeated Play() is steered as well.
  for (int round = 0; round < 2; ++round) {
    particles->Play();
    std::vector<float> ways;
    for (Frame(); particles->count() > 0; Frame())
      ways.push_back(particles->position(0).DistanceTo(point->worldPosition()));
    // Halfway through its life the particle is still far off, yet its last position is on the
    // point.
    EXPECT_GT(ways[ways.size() / 2], 300);
    EXPECT_LT(ways.back(), 1);
  }
}

TEST_F(EffectsTest, AllParticlesReachTheirPoint) {
  auto* const particles = Put<Particles>({100, 100, 50, 50});
  particles->playing = false;
  particles->life = 0.5f;
  auto* const flight = particles->object()->Add<ParticleAttraction>();
  // Even without any pull, each particle has to count as a hit by the end of its life.
  flight->attractionSpeed = 0;
  int hits = 0, hitsAtEnd = 0;
  flight->OnParticleHitCallback.Add(flight, [&] { ++hits; });
  // Keeps the number of hits at the moment of completion, which shows that completion follows the
  // last hit.
  flight->OnParticleHitsCompleteCallback.Add(flight, [&] { hitsAtEnd = hits; });
  flight->endPoint = Make("Point", {800, 800, 10, 10});
  flight->Throw(8, 0.5f);
  Frames(20);
  EXPECT_GT(particles->count(), 0u);
  EXPECT_EQ(hits, 0);
  Frames(50);
  EXPECT_EQ(hits, 8);
  EXPECT_EQ(hitsAtEnd, 8);

  flight->Throw(5, 1);
  // Hidden in flight, the remaining hits and the completion are still reported: 8 + 5 = 13.
  flight->object()->SetActive(false);
  Frames(70);
  EXPECT_EQ(hitsAtEnd, 13);
}

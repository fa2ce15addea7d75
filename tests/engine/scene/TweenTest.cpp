/*
 * Checks tweens by running frames of a known length and comparing an object's values with numbers
 * worked out by hand. The fixture makes a Card with a Probe on it; tests start tweens, let Frames
 * move the world on, then read the object, the tween's handle or the letters that hooks wrote.
 * Note adds those letters to one string and Said empties it, so a check covers what came since the
 * last one.
 */
#include "engine/data/Log.h"
#include "engine/scene/tweens/Tween.h"
#include "tests/engine/scene/Probe.h"

#include <functional>

// Keeps what a tween writes so that a test can read it back. Alpha reaches it through the a of its
// colour, whereas Fade keeps an alpha of its own.
class Picture : public Component, public Tintable {
 public:
  Color tint() const override { return color; }
  void SetTint(const Color& c) override { color = c; }
  float fill() const override { return filled; }
  void SetFill(float fill) override { filled = fill; }
  Color color;
  float filled = 0;
};

class Fade : public Component, public Tintable {
 public:
  bool fadesAll() const override { return true; }
  float alpha() const override { return value; }
  void SetAlpha(float alpha) override { value = alpha; }
  float value = 1;
};

class TweenTest : public FreshWorld {
 protected:
  void SetUp() override {
    FreshWorld::SetUp();
    object_ = SceneObject::Make("Card");
    probe_ = object_->Add<Probe>();
  }
  static void Frames(int count, double seconds = 0.1) {
    for (int i = 0; i < count; ++i) World::Frame(seconds);
  }
  // Writes down a letter for each call.
  Action Note(const char* letter) {
    return [this, letter] { said_ += letter; };
  }
  std::string Said() { return std::exchange(said_, {}); }

  SceneObject* object_ = nullptr;
  Probe* probe_ = nullptr;
  std::string said_;
};

TEST_F(TweenTest, EveryKindReachesItsExactEnd) {
  // Two of the same kind show which tweens reach both and which just the first: Alpha must change
  // label too, while Tint and Fill must pass it by.
  auto* picture = object_->Add<Picture>();
  auto* label = object_->Add<Picture>();
  const Vec2 to{0.3f, -77.7f};
  const auto x = [](Vec2 v) { return v.x; };
  const auto y = [](Vec2 v) { return v.y; };
  // The rows share one object and run in order, so a row may rest on earlier ones. MoveX expects
  // the y that Move left, ScaleY the 2 from ScaleX, and PunchScale the 1.7 from Scale.
  const struct {
    const char* name;
    std::function<Tween()> make;
    std::function<bool()> arrived;
  } cases[] = {
      {"Move", [&] { return Tween::Move(object_, to, 1); },
       [&] { return object_->position() == to; }},
      {"MoveX", [&] { return Tween::MoveX(object_, 5, 1); },
       [&] { return object_->position() == Vec2(5, to.y); }},
      {"MoveY", [&] { return Tween::MoveY(object_, 6, 1); },
       [&] { return object_->position() == Vec2(5, 6); }},
      {"MoveAnchored", [&] { return Tween::MoveAnchored(object_, to, 1); },
       [&] { return object_->anchored() == to; }},
      {"AnchoredX", [&] { return Tween::AnchoredX(object_, 5, 1); },
       [&] { return x(object_->anchored()) == 5; }},
      {"AnchoredY", [&] { return Tween::AnchoredY(object_, 6, 1); },
       [&] { return y(object_->anchored()) == 6; }},
      {"MoveWorld", [&] { return Tween::MoveWorld(object_, to, 1); },
       [&] { return object_->worldPosition().DistanceTo(to) < 0.001f; }},
      {"WorldX", [&] { return Tween::WorldX(object_, 7, 1); },
       [&] {
         return object_->worldPosition().DistanceTo({7, to.y}) < 0.001f;
       }},
      {"WorldY", [&] { return Tween::WorldY(object_, 8, 1); },
       [&] {
         return object_->worldPosition().DistanceTo({7, 8}) < 0.001f;
       }},
      {"ScaleX", [&] { return Tween::ScaleX(object_, 2, 1); },
       [&] { return object_->scale() == Vec2(2, 1); }},
      {"ScaleY", [&] { return Tween::ScaleY(object_, 3, 1); },
       [&] { return object_->scale() == Vec2(2, 3); }},
      {"Size",
       [&] {
         return Tween::Size(object_, {30, 40}, 1);
       },
       [&] { return object_->size() == Vec2(30, 40); }},
      {"Pivot",
       [&] {
         return Tween::Pivot(object_, {0.1f, 1}, 1);
       },
       [&] { return object_->pivot() == Vec2(0.1f, 1); }},
      {"Scale", [&] { return Tween::Scale(object_, 1.7f, 1); },
       [&] { return object_->scale() == Vec2(1.7f, 1.7f); }},
      {"Rotate", [&] { return Tween::Rotate(object_, 350, 1); },
       [&] { return object_->rotation() == 350; }},
      {"RotateBy", [&] { return Tween::RotateBy(object_, 720, 1); },
       [&] { return object_->rotation() == 350 + 720; }},
      {"Alpha", [&] { return Tween::Alpha(object_, 0.3f, 1); },
       [&] { return picture->color.a == 0.3f && label->color.a == 0.3f; }},
      {"Tint", [&] { return Tween::Tint(object_, Color::Hex(0x123456), 1); },
       [&] { return picture->color == Color::Hex(0x123456) && label->color.r == 1; }},
      {"Fill", [&] { return Tween::Fill(object_, 0.7f, 1); },
       [&] { return picture->filled == 0.7f && label->filled == 0; }},
      {"Path",
       [&] {
         return Tween::Path(object_, {{10, 10}, {20, 0}}, 1);
       },
       [&] {
         return object_->worldPosition().DistanceTo({20, 0}) < 0.001f;
       }},
      {"Jump", [&] { return Tween::Jump(object_, to, 100, 3, 1); },
       [&] { return object_->position() == to; }},
      {"Shake", [&] { return Tween::Shake(object_, 50, 1); },
       [&] { return object_->position() == to; }},
      {"PunchPosition",
       [&] {
         return Tween::PunchPosition(object_, {50, 0}, 1);
       },
       [&] { return object_->position() == to; }},
      {"PunchScale",
       [&] {
         return Tween::PunchScale(object_, {1, 1}, 1);
       },
       [&] { return object_->scale() == Vec2(1.7f, 1.7f); }},
  };
  // Halfway a tween must be active and short of its end, which catches one that jumps. After the
  // full second the value must match and the handle must be inactive by itself.
  for (const auto& c : cases) {
    const Tween tween = c.make();
    Frames(5);
    EXPECT_TRUE(tween.active()) << c.name;
    EXPECT_FALSE(c.arrived()) << c.name << " jumped";
    Frames(5);
    EXPECT_TRUE(c.arrived()) << c.name;
    EXPECT_FALSE(tween.active()) << c.name;
  }
}

// The box around all that a value was while a tween of a second ran, from `skip` seconds on.
static Rect Reach(const std::function<Vec2()>& value, float skip = 0) {
  Vec2 least{1e9f, 1e9f}, most{-1e9f, -1e9f};
  // 201 frames of 0.005 make 1.005 seconds, one frame more than the tween needs, so it is over
  // before the next one starts.
  for (int frame = 1; frame <= 201; ++frame) {
    World::Frame(0.005);
    if (frame * 0.005f < skip) continue;
    least = {std::min(least.x, value().x), std::min(least.y, value().y)};
    most = {std::max(most.x, value().x), std::max(most.y, value().y)};
  }
  return {least.x, least.y, most.x - least.x, most.y - least.y};
}

TEST_F(TweenTest, ShakesKeepToTheirAxesAndFadeUnlessSteady) {
  const auto place = [&] { return object_->position(); };
  Tween::Shake(object_, {20, 0}, 1);
  const Rect sideways = Reach(place);
  EXPECT_LT(sideways.left(), -5);
  EXPECT_GT(sideways.right(), 5);
  EXPECT_EQ(sideways.h, 0);

  Tween::Shake(object_, {20, 0}, 1, 20).SetEase(Ease::kLinear);
  // A full swing of 20 to both sides would span 40. In the last fifth the fading shake has to stay
  // under 12, and the steady one, with the same strength, over 19.
  EXPECT_LT(Reach(place, 0.8f).w, 12);
  Tween::Shake(object_, {20, 0}, 1, 20, Shaking::kSteady).SetEase(Ease::kLinear);
  EXPECT_GT(Reach(place, 0.8f).w, 19);

  Tween::ShakeScale(object_, 0.4f, 1);
  const Rect scales = Reach([&] { return object_->scale(); });
  EXPECT_GT(scales.w + scales.h, 0.4f);
  EXPECT_EQ(object_->scale(), Vec2(1, 1));

  Tween::Shake(object_, 20, 1).Snapped();
  Frames(3);
  EXPECT_EQ(place(), Vec2(std::round(place().x), std::round(place().y)));
}

TEST_F(TweenTest, ElasticitySaysHowFarAPunchSwingsBack) {
  // A punch towards +100 begins at 0 and comes back there, so the left edge of its reach is the
  // furthest swing to the other side, and the calls can be compared.
  const auto back = [&](float elasticity) {
    Tween::PunchPosition(object_, {100, 0}, 1, 4, elasticity);
    return Reach([&] { return object_->position(); }).left();
  };
  EXPECT_EQ(back(0), 0);
  EXPECT_LT(back(1), -50);
  EXPECT_NEAR(back(0.5f), back(1) / 2, 0.1f);
  EXPECT_NEAR(back(8), back(1), 0.1f);
}

TEST_F(TweenTest, AStraightPathKeepsToItsCornersAtAnEvenPace) {
  // The way is 300 + 100 = 400 long. Half the time is 200 along it, at (200, 0); nine tenths is
  // 360, which is 60 up the second side, at (300, 60).
  Tween::StraightPath(object_, {{300, 0}, {300, 100}}, 1).SetEase(Ease::kLinear);
  Frames(5);
  EXPECT_LT(object_->worldPosition().DistanceTo({200, 0}), 0.01f);
  Frames(4);
  EXPECT_LT(object_->worldPosition().DistanceTo({300, 60}), 0.01f);
}

TEST_F(TweenTest, FlashesGoThereAndBack) {
  // Two flashes end back at the start and three at the goal. The first round leaves x at 0, so the
  // second begins from there as well.
  for (const auto& [flashes, end] : {std::pair{2, 0.f}, {3, 100.f}}) {
    Tween::MoveX(object_, 100, 1).SetEase(Curve::Flash(flashes));
    EXPECT_NEAR(Reach([&] { return object_->position(); }).w, 100, 0.1f);
    EXPECT_EQ(object_->position().x, end);
  }
}

TEST_F(TweenTest, AFadeGroupBeatsTheGraphics) {
  // The picture comes first on the object, yet the alpha must go to the Fade, which says that it
  // fades all. The tint still reaches the picture.
  auto* picture = object_->Add<Picture>();
  auto* fade = object_->Add<Fade>();
  Tween::Alpha(object_, 0, 0.1f);
  Tween::Tint(object_, Color::Hex(0), 0.1f);
  Frames(2);
  EXPECT_EQ(fade->value, 0);
  EXPECT_EQ(picture->color, Color::Hex(0));
}

TEST_F(TweenTest, StartsInItsFrameAndReadsItsStartThen) {
  // This tween is made inside a frame of 5 seconds and lasts 1. If that frame's time counted, x
  // would be 100 at once instead of 0.
  Probe::reactions["Late.start"] = [&](Probe&) {
    Tween::MoveX(object_, 100, 1).SetEase(Ease::kLinear);
  };
  SceneObject::Make("Late")->Add<Probe>();
  Frames(1, 5);
  EXPECT_EQ(object_->position().x, 0) << "no time has gone by since it was made";
  Frames(1, 0.5);
  EXPECT_EQ(object_->position().x, 50);

  // The second frame brings the time to 1.5, half a second past the delay, so x is halfway from 0
  // to 100. A start read when the tween was made would have been 50 and given 75.
  Tween::MoveX(object_, 100, 1).SetEase(Ease::kLinear).SetDelay(1);
  Frames(1, 0.5);
  object_->SetPosition({0, 0});
  Frames(1, 1);
  EXPECT_EQ(object_->position().x, 50) << "the start is read after the delay";
}

TEST_F(TweenTest, Options) {
  const auto linear = [](Tween tween) { return tween.SetEase(Ease::kLinear); };
  const struct {
    const char* name;
    std::function<Tween()> make;
    // The default ease gives 1 - 0.5 * 0.5 = 0.75 at the half, so 75. The looping rows go from 10
    // to 110 in 0.4 seconds and are a quarter into their second round at 0.5: 35 going forth
    // again, 85 coming back.
    float afterHalf, end;
  } cases[] = {
      {"linear", [&] { return linear(Tween::MoveX(object_, 100, 1)); }, 50, 100},
      {"out-quad by itself", [&] { return Tween::MoveX(object_, 100, 1); }, 75, 100},
      {"curve",
       [&] {
         return Tween::MoveX(object_, 100, 1).SetEase(Curve({{0, 0}, {0.5f, 2}, {1, 1}}));
       },
       200, 100},
      {"from", [&] { return linear(Tween::MoveX(object_, 100, 1)).From(200); }, 150, 100},
      {"relative", [&] { return linear(Tween::MoveX(object_, 100, 1)).Relative(); }, 60, 110},
      {"loops", [&] { return linear(Tween::MoveX(object_, 110, 0.4f)).SetLoops(2); }, 35, 110},
      {"there and back",
       [&] { return linear(Tween::MoveX(object_, 110, 0.4f)).SetLoops(2, Loop::kBackAndForth); },
       85, 10},
      {"no time", [&] { return Tween::MoveX(object_, 100, 0); }, 100, 100},
  };
  for (const auto& c : cases) {
    // The relative row and both looping rows start at 10, the others at 0. Moving by 100 from 10
    // ends at 110, which tells it from a move to 100.
    object_->SetPosition(
        {c.name == std::string("relative") || c.end >= 110 || c.end == 10 ? 10.f : 0.f, 0});
    c.make();
    Frames(5);
    EXPECT_NEAR(object_->position().x, c.afterHalf, 0.01f) << c.name;
    Frames(5);
    EXPECT_EQ(object_->position().x, c.end) << c.name;
  }
}

TEST_F(TweenTest, TurnsTheShortestWay) {
  object_->SetRotation(350);
  // The short way from 350 to 10 is 20 degrees through 360, so halfway is a full turn, remainder
  // 0. The long way would be at 180.
  Tween::Rotate(object_, 10, 1).SetEase(Ease::kLinear);
  Frames(5);
  EXPECT_NEAR(std::remainder(object_->rotation(), 360), 0, 0.01f);
}

TEST_F(TweenTest, CallsItsHooksInOrder) {
  const auto hooked = [&](Tween tween) {
    return tween.OnStart(Note("s")).OnStep(Note(".")).OnLoop(Note("l")).OnComplete(Note("c"));
  };
  // Four frames finish both rounds. The frame that ends the first writes its last step, then l,
  // then a step of the next round, hence three dots after that l. The two frames left over write
  // nothing.
  hooked(Tween::MoveX(object_, 1, 0.2f)).SetLoops(2);
  Frames(6);
  EXPECT_EQ(Said(), "s..l...lc");

  Tween killed = hooked(Tween::MoveX(object_, 2, 1));
  Frames(1);
  killed.Kill();
  // A second Kill and a Complete after the first Kill change nothing: no c is written and x stays
  // short of 2.
  killed.Kill();
  killed.Complete();
  Frames(2);
  EXPECT_EQ(Said(), "s.");
  EXPECT_LT(object_->position().x, 2);

  hooked(Tween::MoveX(object_, 3, 1)).Complete();
  EXPECT_EQ(Said(), "s..lc");
  EXPECT_EQ(object_->position().x, 3);

  hooked(Tween::MoveX(object_, 4, 0.1f).SetLoops(-1));
  Frames(3);
  object_->Destroy();
  Frames(3);
  EXPECT_EQ(Said(), "s.l..l..l.") << "ends silently with its target";
}

TEST_F(TweenTest, DiesWithItsOwnerToo) {
  Object* owner = SceneObject::Make("Owner");
  // The target lives on and just the owner dies, which must be enough to end the tween.
  Tween::MoveX(object_, 1, 1).SetOwner(owner).OnComplete(Note("c"));
  Tween::Number(owner, 0, 1, 1, [&](float) { said_ += "."; });
  SceneObject* gone = SceneObject::Make("Gone");
  gone->Destroy();
  Tween::MoveX(gone, 1, 0.2f).OnComplete(Note("g"));
  static_cast<SceneObject*>(owner)->Destroy();
  Frames(20);
  EXPECT_EQ(Said(), "");
  EXPECT_EQ(object_->position().x, 0);

  Tween::Delay(nullptr, 0.2f, Note("d"));
  Tween::KillAll(nullptr);
  Frames(3);
  EXPECT_EQ(Said(), "d") << "without an owner it runs to its end";
}

TEST_F(TweenTest, MayBeEndedFromItsOwnHooks) {
  // The hooks hold this variable by reference and run in later frames, after it is assigned below,
  // so they act on the tween that calls them.
  Tween tween;
  int rounds = 0;
  const struct {
    const char* name;
    std::function<void()> act;
    const char* said;
  } cases[] = {
      {"kill", [&] { tween.Kill(); }, ""},
      {"complete", [&] { tween.Complete(); }, "c"},
      {"kill all", [&] { Tween::KillAll(object_); }, ""},
      {"restart once",
       [&] {
         // Restarts on the first step alone; doing so on every step would keep the tween at its
         // beginning and c would never come.
         if (rounds++ == 0) tween.Restart();
       },
       "c"},
  };
  for (const auto& c : cases) {
    object_->SetPosition({0, 0});
    rounds = 0;
    tween = Tween::MoveX(object_, 1, 1).OnStep(c.act).OnComplete(Note("c"));
    Frames(20);
    EXPECT_EQ(Said(), c.said) << c.name;
    EXPECT_FALSE(tween.active()) << c.name;
  }

  rounds = 0;
  tween = Tween::MoveX(object_, 1, 0.1f).OnComplete([&] {
    said_ += "c";
    if (++rounds < 3) tween.Restart();
  });
  Frames(10);
  EXPECT_EQ(Said(), "ccc");

  Tween::MoveX(object_, 9, 0.1f).OnComplete([&] { object_->DestroyNow(); });
  Frames(2);
}

TEST_F(TweenTest, AThrowingHookEndsOnlyItself) {
  const LogCapture log;
  // The thrown int is no std::exception, so catching that type alone would not do. The tween must
  // still reach 1 and call OnComplete.
  Tween::MoveX(object_, 1, 0.2f).OnStep([] { throw 1; }).OnComplete(Note("c"));
  Tween::Number(probe_, 0, 1, 1, [](float) { throw std::runtime_error("broken step"); });
  Frames(3);
  EXPECT_EQ(Said(), "c");
  EXPECT_EQ(object_->position().x, 1);
  EXPECT_TRUE(log.Has("broken step"));
}

TEST_F(TweenTest, FollowsGameTimeOrRealTime) {
  // At half scale a frame of 0.5 real seconds is 0.25 of game time, so x goes to 25 while y, in
  // real time, goes to 50.
  Time::SetScale(0.5f);
  Tween::MoveX(object_, 100, 1).SetEase(Ease::kLinear);
  Tween::MoveY(object_, 100, 1).SetEase(Ease::kLinear).InRealTime();
  Frames(1, 0.5);
  EXPECT_EQ(object_->position(), Vec2(25, 50));
  Time::SetScale(0);
  Tween::Delay(probe_, 0, Note("d"));
  Frames(2, 0.5);
  EXPECT_EQ(object_->position(), Vec2(25, 100));
  EXPECT_EQ(Said(), "") << "game time stands still";
}

TEST_F(TweenTest, PausesAndIsFoundByName) {
  Tween tween = Tween::MoveX(object_, 100, 1).SetEase(Ease::kLinear).SetName("slide");
  // The three paused frames are not made up later: five frames after Play x is at 50, not 80.
  tween.Pause();
  Frames(3);
  EXPECT_TRUE(tween.active());
  EXPECT_FALSE(tween.playing());
  EXPECT_EQ(object_->position().x, 0);
  tween.Play();
  Frames(5);
  EXPECT_EQ(object_->position().x, 50);

  EXPECT_TRUE(Tween::IsTweening(object_));
  EXPECT_TRUE(Tween::IsTweening(object_, "slide"));
  EXPECT_FALSE(Tween::IsTweening(object_, "fade"));
  Tween::KillAll(object_, "fade");
  EXPECT_TRUE(tween.active());
  Tween::CompleteAll(object_, "slide");
  EXPECT_EQ(object_->position().x, 100);
  EXPECT_FALSE(Tween::IsTweening(object_));
}

// The same sequence in small, large and huge frames says the same in the same order.
TEST_F(TweenTest, SequencesKeepTheirOrderInAnyFrame) {
  for (const double frame : {0.05, 0.3, 10.}) {
    object_->SetPosition({0, 0});
    // By the sequence's clock a comes at 0, y at 0.2 because Join starts along with the move
    // before it, x at 0.5, i at 0.7, b at 1 after the wait, n at 1.1 and c last.
    Sequence(probe_)
        .Call(Note("a"))
        .Append(Tween::MoveX(object_, 100, 0.5f).OnComplete(Note("x")))
        .Join(Tween::MoveY(object_, 50, 0.2f).OnComplete(Note("y")))
        .Wait(0.5f)
        .Call(Note("b"))
        .Append(Sequence(probe_).Append(Tween::MoveX(object_, 0, 0.1f)).Call(Note("n")))
        .Insert(0.7f, Tween::Delay(probe_, 0, Note("i")))
        .OnComplete(Note("c"));
    Frames(static_cast<int>(3 / frame) + 2, frame);
    EXPECT_EQ(Said(), "ayxibnc") << frame;
    EXPECT_EQ(object_->position(), Vec2(0, 50)) << frame;
  }
}

TEST_F(TweenTest, SequencesLoop) {
  // A round is 0.4 seconds, so 0.5 is halfway through the first move of round two. From 0 that
  // gives 50; from the 200 where round one ended it would give 150.
  Sequence(probe_)
      .Call(Note("a"))
      .Append(Tween::MoveX(object_, 100, 0.2f).SetEase(Ease::kLinear))
      .Append(Tween::MoveX(object_, 200, 0.2f).SetEase(Ease::kLinear))
      .Call(Note("b"))
      .SetLoops(3);
  Frames(5);
  EXPECT_NEAR(object_->position().x, 50, 0.01f) << "again from its first start";
  Frames(8);
  EXPECT_EQ(Said(), "ababab");
  EXPECT_EQ(object_->position().x, 200);

  object_->SetPosition({0, 0});
  // On the way back the moves run in reverse. At 0.5 seconds the second is halfway from 200 to
  // 100, and at 0.7 the first is halfway from 100 to 0.
  Sequence(probe_)
      .Append(Tween::MoveX(object_, 100, 0.2f).SetEase(Ease::kLinear))
      .Append(Tween::MoveX(object_, 200, 0.2f).SetEase(Ease::kLinear))
      .SetLoops(2, Loop::kBackAndForth);
  Frames(5);
  EXPECT_NEAR(object_->position().x, 150, 0.01f);
  Frames(2);
  EXPECT_NEAR(object_->position().x, 50, 0.01f);
  Frames(2);
  EXPECT_EQ(object_->position().x, 0);
}

TEST_F(TweenTest, SequencesAreTweens) {
  Sequence(probe_).OnComplete(Note("e"));
  Frames(2);
  EXPECT_EQ(Said(), "e") << "an empty one completes";

  Sequence later(probe_);
  later.Append(Tween::MoveX(object_, 100, 1)).Call(Note("c"));
  later.Pause();
  Frames(3);
  EXPECT_EQ(object_->position().x, 0);
  EXPECT_TRUE(Tween::IsTweening(object_)) << "those inside count";
  later.Play();
  Frames(3);
  later.Complete();
  EXPECT_EQ(Said(), "c");
  EXPECT_EQ(object_->position().x, 100);

  SceneObject* other = SceneObject::Make("Other");
  Sequence(probe_)
      .Append(Tween::MoveX(other, 100, 0.2f).OnComplete(Note("o")))
      .Append(Tween::MoveX(object_, 0, 0.2f))
      .OnComplete(Note("c"));
  // The move of other drops out together with its hook, so no o is written, and the sequence still
  // completes.
  other->Destroy();
  Frames(5);
  EXPECT_EQ(Said(), "c") << "goes on without the dead";
}

TEST_F(TweenTest, EasesRunFromZeroToOne) {
  for (const Ease ease : ValuesOf<Ease>()) {
    EXPECT_EQ(Apply(ease, 0), 0) << NameOf(ease);
    EXPECT_EQ(Apply(ease, 1), 1) << NameOf(ease);
    EXPECT_NEAR(Apply(ease, 0.0001f), 0, 0.02f) << NameOf(ease);
    EXPECT_NEAR(Apply(ease, 0.9999f), 1, 0.02f) << NameOf(ease);
    // InOut is asked first because those names begin with In too. Halfway, an In ease must be
    // below 0.5, an InOut ease on it and the others above.
    const float side = NameOf(ease).starts_with("InOut") ? 0
                       : NameOf(ease).starts_with("In")  ? -1
                                                         : 1;
    const float middle = Apply(ease, 0.5f) - 0.5f;
    // An In ease at 0.25 has a middle of -0.25, and times -1 that is above 0, so it fits. kLinear
    // gets side 1 with a middle of 0, hence its exception below.
    const bool fits = side == 0 ? std::abs(middle) < 0.001f : middle * side > 0;
    EXPECT_TRUE(fits || ease == Ease::kLinear) << NameOf(ease);
  }
}

TEST_F(TweenTest, CurvesPassTheirPointsAndNothingBeyond) {
  // The two neighbours at height 1 check that the curve does not bulge above them. The loop also
  // asks for t below 0 and above 1, where the same bounds hold.
  const Curve curve({{0, 0}, {0.3f, 1}, {0.5f, 1}, {1, 0.2f}});
  for (const Vec2 point : curve.points()) EXPECT_NEAR(curve.At(point.x), point.y, 0.0001f);
  for (float t = -0.5f; t < 1.5f; t += 0.01f) {
    EXPECT_GE(curve.At(t), 0);
    EXPECT_LE(curve.At(t), 1.0001f);
  }
  EXPECT_EQ(Curve().At(0.3f), 0.3f);
}

/*
 * Runs the clips of one small pet, read from a template, and checks what they do to its parts. The
 * fixture copies the pet under the test's root, still switched off; a test switches it on, starts
 * a clip and lets time pass in frames of 0.05 s. It then compares the moved parts with values
 * worked out from the keys, and with the resting pose that must come back.
 */
#include "engine/scene/Templates.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/graphics/Image.h"
#include "tests/engine/ui/UiTest.h"

namespace {

constexpr std::string_view kPet = R"(
  <object name="Pet" active="false">
    <ClipPlayer first="Idle"/>
    <AnimationClip name="Idle" loop="true"/>
    <ClipTrack target="Tail" property="Rotation" keys="0 0, 1 100"/>
    <AnimationClip name="Hop" seconds="1.2"/>
    <ClipTrack target="Body" property="Y" keys="0 0, 1 100"/>
    <ClipTrack target="Pet" property="Scale" keys="0 1, 1 3"/>
    <ClipTrack target="Body" property="Alpha" keys="0 1, 1 0"/>
    <ClipTrack target="Tail" property="Active" keys="0 1, 0.4 0"/>
    <AnimationClip name="Crouch" seconds="0.2" next="Hop"/>
    <object name="Body" at="10 20"><Image/></object>
    <object name="Tail" rotation="5"/>
  </object>)";

class ClipPlayerTest : public UiTest {
 protected:
  static void Pass(double seconds) {
    // Rounded to whole frames, since a product such as 0.35 * 20 may fall just short of 7.
    for (long i = std::lround(seconds * 20); i > 0; --i) Frame(0.05);
  }

  LogCapture log_;
  SceneObject* pet_ = SceneObject::Copy(Templates::Read(kPet, "pet"), root_);
  SceneObject *body_ = pet_->Find("Body"), *tail_ = pet_->Find("Tail");
  ClipPlayer* player_ = pet_->Get<ClipPlayer>();
};

TEST_F(ClipPlayerTest, TheFirstClipLoopsAtTheSpeedSet) {
  pet_->SetActive(true);
  Pass(0.3);
  // 0.3 s at 100 a second, added to the resting 5.
  EXPECT_NEAR(tail_->rotation(), 35, 0.1f);
  player_->speed = 2;
  Pass(0.4);
  EXPECT_NEAR(tail_->rotation(), 15, 0.1f);  // 1.1 s: 0.1 s into its second round
  pet_->SetActive(false);
  EXPECT_EQ(tail_->rotation(), 5);
  EXPECT_TRUE(log_.lines(LogLevel::Warning).empty());
}

TEST_F(ClipPlayerTest, ATriggerMovesEveryPropertyAndLeavesNothingBehind) {
  const Image& image = *body_->Get<Image>();
  pet_->SetActive(true);
  Pass(0.3);
  player_->Trigger("Hop");
  // Cutting Idle short puts the tail back at once, before a frame runs.
  EXPECT_EQ(tail_->rotation(), 5);
  Pass(0.35);
  EXPECT_TRUE(tail_->active());
  Pass(0.15);
  EXPECT_LT(body_->anchored().DistanceTo({10, 70}), 0.1f);
  EXPECT_NEAR(pet_->scale().y, 2, 0.01f);
  EXPECT_NEAR(image.color().a, 0.5f, 0.01f);
  EXPECT_FALSE(tail_->active());

  EXPECT_EQ(player_->Length("Hop"), 1.2f);
  // 1.25 s since the trigger, just past Hop's 1.2, so Idle is back.
  Pass(0.75);
  EXPECT_EQ(player_->current(), "Idle");
  EXPECT_EQ(body_->anchored(), Vec2(10, 20));
  EXPECT_EQ(pet_->scale(), Vec2(1, 1));
  EXPECT_EQ(image.color(), Color());
  EXPECT_TRUE(tail_->active());
}

TEST_F(ClipPlayerTest, AClipAskedForEarlyWaitsAndTheLastOneHoldsItsPose) {
  player_->Play("Crouch");
  player_->Play("Swim");
  EXPECT_TRUE(log_.Has("no clip \"Swim\""));
  Pass(1);
  pet_->SetActive(true);
  EXPECT_EQ(player_->current(), "Crouch");
  // Crouch did not move on while the pet was off; now it takes its 0.2 s and Hop follows. Hop was
  // not triggered here, so no Idle comes after it.
  Pass(0.5);
  Pass(2);
  EXPECT_FALSE(player_->playing());
  EXPECT_EQ(pet_->scale(), Vec2(3, 3));
  player_->Stop();
  EXPECT_EQ(pet_->scale(), Vec2(1, 1));
}

}  // namespace

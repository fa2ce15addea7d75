#include "app/NotificationCenter.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Button.h"
#include "net/PanelryNetworkedButton.h"
#include "tests/support/GameTest.h"
#include "words/hints/HintHooks.h"
#include "words/hints/free/WGFreeTilePopup.h"

static int videos, collected;
static const struct : HintHooks::FreeTile {
  bool offered() const override { return true; }
  bool playVideo() const override { return videos-- > 0; }
  void collect(SceneObject&) const override { ++collected; }
} tiles;

class WGFreeTilePopupTest : public GameTest {
 protected:
  WGFreeTilePopupTest() {
    HintHooks::Get().freeTile.answer = []() -> const HintHooks::FreeTile* { return &tiles; };
    videos = 1;
    collected = 0;
    SceneObject* const made = Resources::Make("words/hints/free/FreeTile", root_);
    popup_ = made->GetBelow<WGFreeTilePopup>(true);
    Frames(2);
    TapOn(*popup_->Button_Entry);
  }
  ~WGFreeTilePopupTest() override { HintHooks::Get().freeTile.answer = nullptr; }
  void TapOn(const Component& part) { Tap(part.object()->worldPosition()), Frames(2); }
  static void Answer(bool success) {
    NotificationCenter::DefaultCenter()->PostNotification(
        nullptr, "OnVideoResponse", Json::EmptyObject().Set("success", success ? "True" : "False"));
  }
  bool open() const { return popup_->object()->active(); }

  Ref<WGFreeTilePopup> popup_;
};

TEST_F(WGFreeTilePopupTest, GivesOneLetterForAVideo) {
  Answer(true);
  TapOn(*popup_->Button_CollectHint);
  TapOn(*popup_->Button_CollectHint);
  EXPECT_EQ(collected, 1);
  Frames(62);
  EXPECT_FALSE(open());
  EXPECT_TRUE(popup_->Button_Entry->interactable());
}

TEST_F(WGFreeTilePopupTest, AVideoBrokenOffMayStillCount) {
  World::Pause(true);
  World::Pause(false);
  EXPECT_TRUE(popup_->group_sorry->active());
  Answer(true);
  EXPECT_TRUE(popup_->group_success->active());
  Answer(false);  // of a video that somebody else played
  EXPECT_TRUE(popup_->group_success->active());
}

TEST_F(WGFreeTilePopupTest, WithoutAVideoItCloses) {
  Answer(false);
  EXPECT_TRUE(popup_->group_sorry->active());
  popup_->OnFreeHintClick(true);
  EXPECT_FALSE(open());
  EXPECT_TRUE(Logged("WGMessagePopup"));
}

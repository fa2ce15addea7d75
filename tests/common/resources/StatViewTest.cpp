#include "common/meters/TweenCoinsText.h"
#include "common/resources/GameSpecificUI.h"
#include "common/resources/StatViewInstantiatior.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Label.h"
#include "tests/support/GameTest.h"

namespace {
struct Counter : StatViewBase {
  bool interactable = false;
  void SetInteractable(bool on) override { interactable = on; }
};

struct CoinsView : StatViewInstantiatior {
  SceneObject* moldkit = nullptr;
  bool allowed = true;
  int animated = 0;

  void SetupAnimatedElements() override { ++animated; }
  SceneObject* GetMoldkitFromTheme() override { return moldkit; }
  void OverrideStatViewPostion(SceneObject* rect) override { rect->SetAnchored({267, -67}); }
  bool ShouldCreate() override { return allowed; }
};
}  // namespace

class StatViewTest : public GameTest {
 protected:
  void SetUp() override {
    SceneObject* object = SceneObject::Make("Coins");
    object->SetActive(false);
    coins_ = object->Add<CoinsView>();
    coins_->onCreated.Add(coins_, [this] { ++told_; });

    coins_->moldkit = SceneObject::MakeTemplate("StatView");
    coins_->moldkit->SetAnchored({50, 60});
    coins_->moldkit->Add<Counter>();
    auto* text = SceneObject::Make("Text", coins_->moldkit)->Add<TweenCoinsText>();
    text->coinText = text->object()->Add<Label>();
    text->disableAfterTween = false;
  }
  SceneObject* Show() {
    coins_->object()->SetActive(true);
    coins_->Create();
    return coins_->statViewObject;
  }

  CoinsView* coins_ = nullptr;
  int told_ = 0;
};

TEST_F(StatViewTest, IsMadeOnceAndWired) {
  coins_->interactableByDefault = true;
  coins_->enabledByDefault = false;  // its text is found all the same
  const SceneObject* view = Show();
  ASSERT_TRUE(view);
  EXPECT_FALSE(view->active());
  EXPECT_EQ(coins_->object()->children().size(), 1u);
  EXPECT_TRUE(static_cast<Counter*>(coins_->StatView())->interactable);
  EXPECT_EQ(told_, 1);
  EXPECT_EQ(coins_->animated, 1);
  coins_->SetStatViewValue(1250);
  EXPECT_EQ(coins_->statViewTextTween->coinText->text(), "1,250");
}

TEST_F(StatViewTest, StandsWhereItsLayoutSays) {
  struct Case {
    bool newer;
    Anchor anchor;
    Vec2 ownPlace, ownAnchor, viewPlace, viewAnchor;
  };
  const Vec2 centre{0.5f, 0.5f}, at{50, 60}, none;
  for (const Case& c : {Case{false, Anchor::topRight, none, {1, 1}, at, centre},
                        Case{false, Anchor::none, {267, -67}, centre, at, centre},
                        Case{true, Anchor::topRight, none, centre, none, {1, 1}},
                        Case{true, Anchor::none, none, centre, at, centre}}) {
    StartOver();
    SetUp();
    coins_->useNewAnchorsAndStatViews = c.newer;
    coins_->anchorOverride = c.anchor;
    const SceneObject *view = Show(), *own = coins_->object();
    EXPECT_EQ(own->anchored(), c.ownPlace);
    EXPECT_EQ(own->anchorMin(), c.ownAnchor);
    EXPECT_EQ(view->anchored(), c.viewPlace);
    EXPECT_EQ(view->anchorMin(), c.viewAnchor);
  }
}

TEST_F(StatViewTest, NothingIsMadeWithoutLeaveOrTemplate) {
  coins_->allowed = false;
  EXPECT_FALSE(Show());
  coins_->allowed = true;
  const SceneObject* moldkit = std::exchange(coins_->moldkit, nullptr);
  EXPECT_FALSE(Show());
  EXPECT_TRUE(Logged("Coins has no stat view"));
  EXPECT_FALSE(coins_->created());
  EXPECT_EQ(told_, 0);
  coins_->moldkit = const_cast<SceneObject*>(moldkit);
  EXPECT_TRUE(Show());
}

TEST_F(StatViewTest, CountsEndOnTheExactAmount) {
  Show();
  TweenCoinsText& text = *coins_->statViewTextTween;
  const Decimal end("123456789012");
  text.Set(end - 1000);
  text.CountUp(end, 0.5f);
  for (int i = 0; i < 10; ++i) World::Frame(0.025);
  EXPECT_TRUE(text.IsTweening());
  EXPECT_GT(text.CurrentTextValue(), end - 600);
  EXPECT_LT(text.CurrentTextValue(), end - 400);
  for (int i = 0; i < 15; ++i) World::Frame(0.025);
  EXPECT_EQ(text.CurrentTextValue(), end);
  EXPECT_EQ(text.coinText->text(), "123,456,789,012");
  EXPECT_FALSE(text.IsTweening());
}

TEST_F(StatViewTest, EveryGameHasACoinCounter) {
  const GameSpecificUI* ui = GameSpecificUI::currentGame();
  ASSERT_TRUE(ui);
  coins_->moldkit = ui->statViewMoldkit;
  const SceneObject* view = Show();
  ASSERT_TRUE(view);
  coins_->SetStatViewValue(1240);
  EXPECT_EQ(view->FindBelow("Label")->Get<Label>()->text(), "1,240");
  EXPECT_TRUE(view->Find("coinFlyToPoint"));
}

/*
 * Checks that a notification reaches its observers by the name of a function. Lobby publishes its
 * functions under their names, registers for them, and notes what it hears in its own string. The
 * tests post with and without sender and data, during removal and after destruction, and with a
 * delay.
 */
#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"
#include "tests/support/GameTest.h"

namespace {
struct Lobby : Component {
  void OnServerSync() { heard += "sync "; }
  void OnServerResponded(Notification& notification) {
    heard += notification.data["response"].Text() + " from " +
             (notification.sender ? "somebody " : "nobody ");
  }
  void OnTick() {
    heard += "tick ";
    // Leaves while the notification is still being delivered. The other observer must still get
    // this one, and the second post must find nobody.
    NotificationCenter::DefaultCenter()->RemoveObserver(this, "OnTick");
  }
  std::string heard;
};
DESCRIBE_AS("NotificationCenterTestLobby", Lobby, Component) {
  FUNCTIONS(OnServerSync, OnServerResponded, OnTick);
}
}  // namespace

using NotificationCenterTest = GameTest;

TEST_F(NotificationCenterTest, CallsTheFunctionOfThatNameOnEveryObserver) {
  NotificationCenter& center = *NotificationCenter::DefaultCenter();
  auto* a = SceneObject::Make("A")->Add<Lobby>();
  auto* b = SceneObject::Make("B")->Add<Lobby>();
  // The first lobby is registered twice but must hear each post once. The empty name is accepted
  // and calls nothing.
  for (Lobby* lobby : {a, a, b})
    center.AddObserver(lobby, {"OnServerSync", "OnServerResponded", "OnTick", ""});

  center.PostNotification(nullptr, "OnServerSync");
  center.PostNotification(a, "OnServerResponded", Json().Set("response", "yes"));
  center.PostNotification(nullptr, "OnServerResponded");
  center.PostNotification(nullptr, "OnTick");
  center.PostNotification(nullptr, "OnTick");
  center.PostNotification(nullptr, "");
  center.PostNotification(nullptr, "OnNothing");
  // The double space comes from the post without data: its response reads as empty text, directly
  // before " from nobody".
  EXPECT_EQ(a->heard, "sync yes from somebody  from nobody tick ");
  EXPECT_EQ(b->heard, a->heard);

  // Destroyed without RemoveObserver, so the center has to pass over it by itself.
  b->object()->Destroy();
  center.PostNotification(nullptr, "OnServerSync");
  EXPECT_TRUE(a->heard.ends_with("tick sync "));
}

TEST_F(NotificationCenterTest, DelayedOnesCountGameTime) {
  auto* lobby = SceneObject::Make("A")->Add<Lobby>();
  NotificationCenter::DefaultCenter()->AddObserver(lobby, "OnServerSync");
  NotificationCenter::DefaultCenter()->PostNotificationDelayed(nullptr, "OnServerSync", {}, 2);
  Time::SetScale(0);
  // Three seconds of frames pass at scale 0 without using up the two-second delay. The same frames
  // at scale 1 deliver it.
  for (int i = 0; i < 30; ++i) World::Frame(0.1);
  EXPECT_EQ(lobby->heard, "");
  Time::SetScale(1);
  for (int i = 0; i < 30; ++i) World::Frame(0.1);
  EXPECT_EQ(lobby->heard, "sync ");
}

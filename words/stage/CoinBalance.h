#pragma once
// The player's coins in the corner of lobby and game. They count up or down when a change says that
// it is to be seen; otherwise the new amount just stands there.

#include "engine/scene/Component.h"

class TweenCoinsText;
struct Notification;

class CoinBalance : public Component {
 public:
  Ref<TweenCoinsText> text;
  Ref<SceneObject> icon;  // hops when coins arrive

  void CoinsStatViewUpdate(Notification& change);

  void OnCreated() override;
  void OnEnabled() override;
};

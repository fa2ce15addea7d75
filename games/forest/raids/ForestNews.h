#pragma once
// What others did to the player's forest: the window that lists it, and the button that counts what
// is unseen. The window also opens by itself on arrival, from the menu and from a notification.

#include "engine/ui/Sprites.h"
#include "games/forest/raids/RivalPopups.h"

namespace Groveline {

class GVQNewsListItem : public Component {
 public:
  Ref<Image> iconNewsSender, iconNewsType;
  Ref<Label> labelBody, labelTimestamp;
  SpriteRef spriteRefNewsAttack, spriteRefNewsRaid, spriteRefNewsShield;

  void Initialize(const NewsArticle& article);
};

class GVQNewsPopup : public ForestListPopup {
 public:
  static int UnseenNewsCount();
  static DateTime LastSeenNewsTimestamp();
  static void SetLastSeenNewsTimestamp(DateTime time);

  void OnStart() override;
  void OnDisabled() override;

 private:
  std::optional<DateTime> newest_;
};

class GVQNewsButton : public Component {
 public:
  Ref<SceneObject> rootNotifBadge;
  Ref<Label> labelNotifBadge;

  void OnNewsStatusUpdated();
  void OnStart() override;
};

}  // namespace Groveline

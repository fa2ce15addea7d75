#pragma once
// The window with what rivals have done to the player. Opening it marks all of it as seen.

#include "engine/ui/Sprites.h"
#include "games/restaurant/rivals/LDQRaidAttackDataController.h"

namespace Larderlux {

// One article with its two pictures: a row, or the flyout.
class NewsView : public Component {
 public:
  Ref<Label> bodyText;
  Ref<Image> iconNewsSender, iconNewsType;
  SpriteRef spriteRefNewsShield, spriteRefNewsRaid, spriteRefNewsAttack;

  static std::string Stolen(const NewsArticle& article);  // how much

 protected:
  void ShowIcons(const NewsArticle& article);
};

class LDQNewsListItem : public NewsView {
 public:
  Ref<Label> ageText;

  void Initialize(const NewsArticle& article);
};

class LDQNewsPopup : public Component {
 public:
  // What happened in the player's absence waits until he has read it. Whoever greets him shows it
  // first; blows during play are told by the flyout.
  static void KeepUntold();
  static void ShowUntold();

  static int UnseenNewsCount();  // a change posts "OnNewsStatusUpdated"
  static DateTime LastSeenNewsTimestamp();
  static void SetLastSeenNewsTimestamp(DateTime time);

  Ref<Button> closeButton;
  Ref<ScrollView> scrollRect;
  Ref<SceneObject> emptyNote;
  SceneObject* moldkitListItem = nullptr;

  void Initialize();
  void OnNewsStatusUpdated();  // rivals strike while he reads, too
  void CloseWindow();

  void OnStart() override;
  void OnDisabled() override;
};

}  // namespace Larderlux

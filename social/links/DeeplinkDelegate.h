#pragma once
// Follows links: a moment after the start, after each return and for each new link it makes a pass,
// which does what the next link says and reports how the player came. The first pass, with a link
// or without, is what leads out of the boot scene.
//
// A feature takes its kind of link from its own folder:
//
//   static const Step invites(
//       kAllGames, DeeplinkDelegate::Followed(), 0, [](const DeeplinkFields& link) {
//         if (link.HasInviteCode()) WGInviteManager::SafeSaveAndSend(link.InviteCode);
//       });

#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "engine/data/Json.h"
#include "social/links/DeeplinkFields.h"

class DeeplinkComponent;

class DeeplinkDelegate : public KestrelSingleton<DeeplinkDelegate> {
 public:
  // Once for each link. At the start of the game no scene stands yet, and no manager of one.
  static inline Lasting<Steps<const DeeplinkFields&>> Followed;
  static std::string GetStoreURL();
  static bool HasGift(std::string_view oneTimeKey);  // of the link with that key

  Ref<DeeplinkComponent> deeplinkComponent;

  void QueryDeeplinkComponent();  // asks for a pass
  void GDPRConsented() { QueryDeeplinkComponent(); }
  void DoDeeplinkLogic();
  void Give(const std::string& receipt, const Json& gift);  // of a link
  bool IsLeading() const;                                   // to another scene, if not at once
  bool isShowingAward() const { return awardWaits_ > 0; }   // that comes in a moment

  void OnStart() override;
  void OnPause(bool paused) override;

 protected:
  void InitKestrelSingleton() override;

 private:
  Routine FirstPass();
  void Follow(const DeeplinkFields& link);
  void Route(const DeeplinkFields& link);
  bool LeadsToLobby(const DeeplinkFields& link) const;
  Routine ShowAward();
  Routine DelayedShowScene();

  RoutineHandle toLevel_;
  bool isAsyncing = false;     // a pass is on its way
  Action sceneLoadedCallBack;  // once, at the next scene
  int awardWaits_ = 0;
};

#pragma once
// What the clubs tell and ask of their screens, while those are open:
//
//   static const Answer screens(kAllGames, ClubScreens::Open(),
//                               []() -> ClubScreens* { return LeaguesUIManager::Instance(); });

#include "app/Steps.h"
#include "social/clubs/LeaguesServerController.h"

class WGMessagePopup;

namespace KVQ::Social::Leagues {

class ClubScreens {
 public:
  // none while they are closed
  static inline Lasting<Question<ClubScreens*>> Open{"ClubScreens.Open"};

  virtual void OnGuildJoinSuccess(bool created) = 0;
  virtual void OnRemovedFromGuild() = 0;
  virtual void OnLeftGuild() = 0;  // by choice
  virtual void OnSeasonRollover() = 0;
  virtual void OnBecameMaster() = 0;
  virtual void OnBecameOfficer() = 0;
  virtual void OnGotGuildInvite() = 0;  // the player's request to join has arrived

  // The caller fills them; none when they cannot be shown.
  virtual WGMessagePopup* ShowErrorWindow() = 0;  // in front of the window in which he asked
  virtual WGMessagePopup* ShowMessageNext() = 0;
  // It closes on that notice, and on LeaguesManager::kErrorShown and kRequestFailed.
  virtual void ShowWaitNext(std::string_view message, LeaguesNotifyType until) = 0;

 protected:
  ~ClubScreens() = default;
};

}  // namespace KVQ::Social::Leagues

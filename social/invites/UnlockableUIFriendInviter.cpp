// The lobby shows its way to the invitations from a level on that a knob names, or never.

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/scene/Type.h"
#include "social/invites/InviteEcon.h"
#include "ui/stage/WGUnlockableUIElement.h"

namespace {

class UnlockableUIFriendInviter : public WGUnlockableUIElement {
  bool FeatureHidden() const override {
    const int shownFrom = InviteEcon::Get().friendInvButtonDisplayLevel;
    return shownFrom < 0 || App::Player()->level() < shownFrom;
  }
};

DESCRIBE(UnlockableUIFriendInviter, WGUnlockableUIElement) {}

}  // namespace

#include "social/clubscreens/scene/ShownByMembership.h"

#include "engine/scene/Type.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"

namespace KVQ::Social::Leagues {

using This = ShownByMembership;

static const auto described = Describe<This, Component>("ShownByMembership")
                                  .Required("member", &This::member)
                                  .Required("other", &This::other)
                                  .Function("OnMyProfileUpdate", &This::Refresh);

void This::OnEnabled() {
  Observe(this, {LeaguesNotifyType::OnMyProfileUpdate});
  Refresh();
}

void This::Refresh() {
  const bool inClub = Clubs()->MyGuild() != nullptr;
  member->SetActive(inClub);
  other->SetActive(!inClub);
}

}  // namespace KVQ::Social::Leagues

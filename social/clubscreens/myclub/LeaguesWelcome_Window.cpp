/*
 * Greets a new member with the club's name and a row of pictures, and closes on skipping or on
 * taking the tour. Everything is filled in when the window is enabled, from the club as it is
 * known at that moment.
 */
#include "social/clubscreens/myclub/LeaguesWelcome_Window.h"

#include "common/ForeignText.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "social/clubs/Guild.h"
#include "social/clubs/Profile.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/profile/AvatarSlotPanelry.h"
#include "social/clubscreens/scene/LeaguesTutorial_Window.h"
#include "social/clubscreens/scene/LeaguesWindowManager.h"
#include "social/identity/SocialManager.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesWelcome_Window, Component) {
  REQUIRED(friendAvatars, descriptionText, skipButton, tourButton);
}

void LeaguesWelcome_Window::OnCreated() {
  skipButton->clicked.Add(this, &LeaguesWelcome_Window::Close);
  tourButton->clicked.Add(this, [this] {
    ShowNextInClubs<LeaguesTutorial_Window>();
    Close();
  });
}

void LeaguesWelcome_Window::OnEnabled() {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) {
    Log::Error("no club to welcome to!");
    // The window is still being enabled here, so closing it waits until the frame ends.
    StartRoutine(CloseAtEndOfFrame());
    return;
  }
  PlaySound("ClubFanfare");
  descriptionText->SetText(
      Format(Localization::Localize("club_welcome_info",
                                    "The team members of {0} welcome you to the club!"),
             ForeignText(club->Name)));

  std::vector<ProfilePtr> others = club->GetMembers();
  // The player should not be among those who welcome him.
  std::erase_if(others, [](const ProfilePtr& member) { return member->ServerId == Clubs()->MyId; });
  // False sorts before true, so members with UseFacebook set come last. Within each group the
  // club's order stays.
  std::ranges::stable_sort(others, {}, &Profile::UseFacebook);
  // With five slots and three other members, the last two slots get random pictures. Members
  // beyond the number of slots are left out.
  for (size_t i = 0; i < friendAvatars.size(); ++i)
    i < others.size() ? friendAvatars[i]->Setup(*others[i])
                      : friendAvatars[i]->Setup(SocialManager::GetRandomAvatarID());
}

Routine LeaguesWelcome_Window::CloseAtEndOfFrame() {
  co_await EndOfFrame();
  Close();
}

void LeaguesWelcome_Window::Close() {
  KVQWindow::CloseWindow(object());
}

}  // namespace KVQ::Social::Leagues

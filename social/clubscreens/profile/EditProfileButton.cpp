/*
 * Shows the button for the profile editor only where clubs are available or a feature unlocks it.
 */
#include "social/clubscreens/profile/EditProfileButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/profile/EditProfileFlyout.h"

DESCRIBE(EditProfileButton, Component) {
  REQUIRED(button);
}

void EditProfileButton::OnCreated() {
  bool unlocked = KVQ::Social::Leagues::LeaguesManager::IsAvailable();
  // The steps receive the flag by reference. This is decided once, so a later unlocking does not
  // bring the button back.
  if (!unlocked) Unlockers().Run(unlocked);
  button->clicked.Add(this, [] { MetaGame().ShowPanelryFlyOut<EditProfileFlyout>(); });
  if (!unlocked) object()->SetActive(false);
}

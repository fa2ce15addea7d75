/*
 * Keeps raid and attack screens in an overlay scene and moves between them behind curtains that a
 * derived class supplies. Showing one hides the screen on top before the next is announced. Going
 * back drops the top screen while it is unseen, and the overlay closes once none is left.
 */
#include "features/raids/RaidAttackHost.h"

#include "app/behavior/MetaGameBehavior.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"

DESCRIBE(RaidAttackHost, Component) {
  FUNCTIONS(ShowConnectionRequired);
}

void RaidAttackHost::InitKestrelSingleton() {
  Overlay().onBack = {this, &RaidAttackHost::OnBackKey};
}

// Whoever asks while his own scene is leaving has nothing to go on with.
bool RaidAttackHost::Show(RaidAttackActionType type, MakeScreen make) {
  // True, though nothing is shown, so that the caller doesn't take his own turn instead.
  if (MetaGame().IsLoadingScene()) return true;
  return OverlayScene::Open(SceneType::RaidAttack, [type, make](OverlayScene& scene) {
    if (SceneObject* const before = scene.TopScreen()) before->SetActive(false);
    scene.Get<RaidAttackHost>()->Announce(type, make);
  });
}

void RaidAttackHost::OnBackKey() {
  const SceneObject* const top = Overlay().TopScreen();
  const auto* const screen = top ? top->Get<RaidAttackScreen>() : nullptr;
  // The key does nothing while the curtains move. A top object that is no RaidAttackScreen can be
  // left at once, a real one only when it is over.
  if (!AreCurtainsMoving() && (!screen || screen->over())) BackButtonPressed();
}

void RaidAttackHost::BackButtonPressed() {
  if (!Overlay().TopScreen()) return Exit();
  // Runs after the drop, so it sees what is left: of two screens the first step back uncovers the
  // other, and the second exits.
  const Action leave(this, [this] {
    if (!Overlay().TopScreen()) Exit();
  });
  Change({this, &RaidAttackHost::DropScreen}, leave);
}

void RaidAttackHost::DropScreen() {
  Overlay().DropScreen();
  // Brings back what lies below while the curtains still hide the change.
  if (!Overlay().TopScreen()) Overlay().HideBelow(false);
}

void RaidAttackHost::Exit() {
  Overlay().Close();
  PlayMusic(MusicType::Menu, 0);
}

void RaidAttackHost::ShowConnectionRequired() {
  WGMessagePopup::TellOfflineNext();
}

/*
 * Opens the raid or attack screen, and changes what a screen shows, at the moment when the
 * curtains are shut. The work is an Action handed to ExtendCurtains, which runs it at the end of
 * closing; the Action itself then has to call WithdrawCurtains.
 */
#include "games/forest/raids/RaidAttackScreenUI.h"

#include "games/forest/raids/AttackScreenMain.h"
#include "games/forest/raids/RaidAttackScreenTransition.h"
#include "games/forest/raids/RaidScreenMain.h"
#include "ui/audio/Play.h"

namespace Groveline {

DESCRIBE(RaidAttackScreenUI, RaidAttackHost) {
  REQUIRED(screenTransition);
}

bool RaidAttackScreenUI::ShowRaidScreen() {
  return ShowScreen<RaidScreenMain>(RaidAttackActionType::Raid);
}

bool RaidAttackScreenUI::ShowAttackScreen() {
  return ShowScreen<AttackScreenMain>(RaidAttackActionType::Attack);
}

void RaidAttackScreenUI::Announce(RaidAttackActionType type, MakeScreen make) {
  PlayMusic(MusicType::Menu, type == RaidAttackActionType::Raid ? 2 : 1);
  const Action show(this, [this, make] {
    // If no screen can be made, the curtains part without delay and Exit follows once they are
    // gone.
    if (!make(Overlay()))
      return screenTransition->WithdrawCurtains(0, {this, &RaidAttackScreenUI::Exit});
    Overlay().HideBelow(true);
    screenTransition->WithdrawCurtains(1);
  });
  screenTransition->ExtendCurtains(type, show);
}

void RaidAttackScreenUI::Change(Action unseen, Action then) {
  const Action change(this, [this, unseen, then] {
    unseen();
    screenTransition->WithdrawCurtains(0.1f, then);
  });
  screenTransition->ExtendCurtains(RaidAttackActionType::None, change);
}

bool RaidAttackScreenUI::AreCurtainsMoving() const {
  // Also true while the curtains stand shut, since their root stays active until they are
  // withdrawn.
  return screenTransition->IsShowing();
}

}  // namespace Groveline

/*
 * Fills the windows in which a rival is picked for an attack. Each popup copies a row for every
 * rival it offers and gives the row a callback; the row passes its own rival back through it when
 * its button is tapped. The popups' handlers then meet in Choose, which closes the window and
 * gives the attack screen the rival together with the way it was chosen.
 */
#include "games/forest/raids/RivalPopups.h"

#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/raids/RaidAvatars.h"
#include "games/forest/raids/AttackScreenMain.h"
#include "games/forest/raids/RivalForestView.h"

namespace Groveline {

DESCRIBE(GVQRaidAttackInfoPopup, ForestPopup) {}
DESCRIBE_AS("Groveline.ForestListPopup", ForestListPopup, ForestPopup) {
  REQUIRED(scrollRect, moldkitListItem, emptyNote);
}
DESCRIBE(GVQRevengePopup, ForestListPopup) {}
DESCRIBE(GVQAttackFriendsPopup, ForestListPopup) {}
DESCRIBE(GVQRevengeListItem, Component) {
  REQUIRED(userPicture, labelBody, labelWhyNot, buttonGreen, buttonBlue);
}
DESCRIBE(GVQAttackFriendsListItem, Component) {
  REQUIRED(userPicture, labelBody, attackButton);
}

// The copy hangs in the scrolled content at once; AddRow then takes the row's component from it.
SceneObject* ForestListPopup::MakeRow() {
  return SceneObject::Copy(moldkitListItem, scrollRect->content);
}

// The window closes whether or not there is an attack screen; without one the choice is simply
// dropped.
static void Choose(ForestPopup& popup, Rival target, AttackScreenMain::AttackOpponentType type) {
  popup.CloseWindow();
  if (auto* const screen = AttackScreenMain::Instance()) screen->ChangeTarget(target, type);
}

// ---- revenge ----

static bool IsOpenToRevenge(const UserForestProfile& rival) {
  return rival.isOffline && rival.HasTreeToChop();
}

void GVQRevengeListItem::Initialize(const Rival& data, OnRivalChosen onBtnClicked,
                                    bool isRandomTarget, std::string_view buttonText) {
  RaidAvatars::Show(*userPicture, data->avatarId);
  labelBody->SetText(NameOf(*data));
  // A random target is open without a look at its state. A rival for revenge must pass
  // IsOpenToRevenge, or the row shows a reason in place of a button.
  const bool open = isRandomTarget || IsOpenToRevenge(*data);
  buttonBlue->object()->SetActive(isRandomTarget);
  buttonGreen->object()->SetActive(!isRandomTarget && open);
  labelWhyNot->object()->SetActive(!open);
  // Set in any case, but seen only in a closed row. There an offline rival can only lack trees, so
  // isOffline is enough to pick the reason; one who is online reads "On guard" even without trees.
  labelWhyNot->SetText(data->isOffline ? Localization::Localize("gvq_no_trees", "No trees")
                                       : Localization::Localize("gvq_on_guard", "On guard"));
  // In a closed row this is the green button, which is wired and labelled but stays hidden.
  Button* const activeButton = isRandomTarget ? buttonBlue : buttonGreen;
  // The callback holds its own share of the rival, so the row does not depend on the caller's list
  // staying alive.
  activeButton->clicked.Add(this, [data, onBtnClicked] { onBtnClicked(data); });
  if (!buttonText.empty()) activeButton->object()->GetBelow<Label>(true)->SetText(buttonText);
}

void GVQRevengePopup::Initialize(const Rival& randomUser, const Rivals& revengeUserList) {
  // The random rival comes first and must not be null, since its id is also compared with the list
  // below.
  AddRow<GVQRevengeListItem>()->Initialize(randomUser,
                                           {this, &GVQRevengePopup::OnItemRandomClicked}, true,
                                           Localization::Localize("gvq_random_upper", "RANDOM"));
  // When the random rival is in the revenge list too, it gets a second row only if revenge is
  // open. A second row that is closed would contradict the first, which can be tapped.
  for (const Rival& rival : revengeUserList)
    if (rival->serverId != randomUser->serverId || IsOpenToRevenge(*rival))
      AddRow<GVQRevengeListItem>()->Initialize(
          rival, {this, &GVQRevengePopup::OnItemRevengeClicked}, false,
          Localization::Localize("gvq_revenge_upper", "REVENGE"));
  // The note speaks of the revenge list alone; the random row is there either way.
  emptyNote->SetActive(revengeUserList.empty());
}

void GVQRevengePopup::OnItemRandomClicked(Rival targetForest) {
  Choose(*this, targetForest, AttackScreenMain::AttackOpponentType::Random);
}

void GVQRevengePopup::OnItemRevengeClicked(Rival targetForest) {
  Choose(*this, targetForest, AttackScreenMain::AttackOpponentType::Revenge);
}

// ---- friends ----

void GVQAttackFriendsListItem::Initialize(const Rival& profile, OnRivalChosen handler) {
  RaidAvatars::Show(*userPicture, profile->avatarId);
  labelBody->SetText(NameOf(*profile));
  attackButton->clicked.Add(this, [profile, handler] { handler(profile); });
}

void GVQAttackFriendsPopup::Initialize(const Rivals& profiles) {
  for (const Rival& profile : profiles)
    AddRow<GVQAttackFriendsListItem>()->Initialize(profile,
                                                   {this, &GVQAttackFriendsPopup::OnItemClicked});
  emptyNote->SetActive(profiles.empty());
}

void GVQAttackFriendsPopup::OnItemClicked(Rival profile) {
  Choose(*this, profile, AttackScreenMain::AttackOpponentType::Friend);
}

}  // namespace Groveline

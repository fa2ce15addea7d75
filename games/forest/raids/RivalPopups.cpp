#include "games/forest/raids/RivalPopups.h"

#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/forest/raids/AttackScreenMain.h"
#include "games/forest/raids/RivalForestView.h"

namespace Groveline {

using Foe = GVQRevengeListItem;
using Friend = GVQAttackFriendsListItem;
using OpponentType = AttackScreenMain::AttackOpponentType;

static const auto info = Describe<GVQRaidAttackInfoPopup, ForestPopup>("GVQRaidAttackInfoPopup");
static const auto list = Describe<ForestListPopup, ForestPopup>("Groveline.ForestListPopup")
                             .Required("scrollRect", &ForestListPopup::scrollRect)
                             .Required("moldkitListItem", &ForestListPopup::moldkitListItem)
                             .Required("emptyNote", &ForestListPopup::emptyNote);
static const auto revenge = Describe<GVQRevengePopup, ForestListPopup>("GVQRevengePopup");
static const auto friends =
    Describe<GVQAttackFriendsPopup, ForestListPopup>("GVQAttackFriendsPopup");
static const auto foe = Describe<Foe, Component>("GVQRevengeListItem")
                            .Required("userPicture", &Foe::userPicture)
                            .Required("labelBody", &Foe::labelBody)
                            .Required("labelWhyNot", &Foe::labelWhyNot)
                            .Required("buttonGreen", &Foe::buttonGreen)
                            .Required("buttonBlue", &Foe::buttonBlue);
static const auto pal = Describe<Friend, Component>("GVQAttackFriendsListItem")
                            .Required("userPicture", &Friend::userPicture)
                            .Required("labelBody", &Friend::labelBody)
                            .Required("attackButton", &Friend::attackButton);

SceneObject* ForestListPopup::MakeRow() {
  return SceneObject::Copy(moldkitListItem, scrollRect->content);
}

static void Choose(ForestPopup& popup, Rival target, OpponentType type) {
  popup.CloseWindow();
  if (auto* const screen = AttackScreenMain::Instance()) screen->ChangeTarget(target, type);
}

// ---- revenge ----

void Foe::Initialize(const Rival& data, OnRivalChosen onBtnClicked, bool isRandomTarget,
                     std::string_view buttonText) {
  ShowAvatar(*userPicture, data->avatarId);
  labelBody->SetText(NameOf(*data));
  const bool open = isRandomTarget || (data->isOffline && data->HasTreeToChop());
  buttonBlue->object()->SetActive(isRandomTarget);
  buttonGreen->object()->SetActive(!isRandomTarget && open);
  labelWhyNot->object()->SetActive(!open);
  labelWhyNot->SetText(data->isOffline ? Localization::Localize("gvq_no_trees", "No trees")
                                       : Localization::Localize("gvq_on_guard", "On guard"));
  Button* const activeButton = isRandomTarget ? buttonBlue : buttonGreen;
  activeButton->clicked.Add(this, [data, onBtnClicked] { onBtnClicked(data); });
  if (!buttonText.empty()) activeButton->object()->GetBelow<Label>(true)->SetText(buttonText);
}

void GVQRevengePopup::Initialize(const Rival& randomUser, const Rivals& revengeUserList) {
  AddRow<Foe>()->Initialize(randomUser, {this, &GVQRevengePopup::OnItemRandomClicked}, true,
                            Localization::Localize("gvq_random_upper", "RANDOM"));
  for (const Rival& rival : revengeUserList)
    AddRow<Foe>()->Initialize(rival, {this, &GVQRevengePopup::OnItemRevengeClicked}, false,
                              Localization::Localize("gvq_revenge_upper", "REVENGE"));
  emptyNote->SetActive(revengeUserList.empty());
}

void GVQRevengePopup::OnItemRandomClicked(Rival targetForest) {
  Choose(*this, targetForest, OpponentType::Random);
}

void GVQRevengePopup::OnItemRevengeClicked(Rival targetForest) {
  Choose(*this, targetForest, OpponentType::Revenge);
}

// ---- friends ----

void Friend::Initialize(const Rival& profile, OnRivalChosen handler) {
  ShowAvatar(*userPicture, profile->avatarId);
  labelBody->SetText(NameOf(*profile));
  attackButton->clicked.Add(this, [profile, handler] { handler(profile); });
}

void GVQAttackFriendsPopup::Initialize(const Rivals& profiles) {
  for (const Rival& profile : profiles)
    AddRow<Friend>()->Initialize(profile, {this, &GVQAttackFriendsPopup::OnItemClicked});
  emptyNote->SetActive(profiles.empty());
}

void GVQAttackFriendsPopup::OnItemClicked(Rival profile) {
  Choose(*this, profile, OpponentType::Friend);
}

}  // namespace Groveline

/*
 * Keeps a draft of a club in its fields and sends it as a new club or as a change to the player's
 * own, depending on editClubMode. The change handlers update the draft and call SubmitClubEdit,
 * which does nothing when founding and otherwise sends only a draft that differs from the club.
 * Both ways pass through CreateClubButtonPressed, which insists on a name.
 */
#include "social/clubscreens/form/LeaguesUICreateGuildView.h"

#include "app/due/Orders.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesEconomy.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/form/Dropdown.h"
#include "social/clubscreens/scene/LeaguesUIManager.h"
#include "social/identity/AvatarConfig.h"
#include "ui/popups/WGMessageFlyout.h"

namespace KVQ::Social::Leagues {

DESCRIBE(LeaguesUICreateGuildView, Component) {
  REQUIRED(clubImageLabel, nameInputLabel, vipReqLabel, inviteOnlyLabel, clubImage, avatarPicker,
           nameInputField, vipReqDropdown, inviteOnlyDropDown, createClubButton,
           createClubCostText);
  FIELDS(editClubMode, mottoInputField);
  FUNCTIONS(ShowAvatarPicker);
}

// ---- filling it ----

void LeaguesUICreateGuildView::OnStart() {
  // Options come before the club's values, because a Dropdown ignores an index that has no line
  // yet and SetOptions goes back to the first one.
  PopulateVipReqOptions();
  PopulateInviteOnlyOptions();
  clubImage->SetSprite(LeaguesUIManager::guildAvatarHandler().GetAvatarSpriteByID(-1));
  if (editClubMode) PopulateCurrentClubData();
  nameInputField->ended.Add(this, &LeaguesUICreateGuildView::OnClubNameChanged);
  if (mottoInputField)
    mottoInputField->ended.Add(this, &LeaguesUICreateGuildView::OnClubMottoChanged);
  vipReqDropdown->changed.Add(this, &LeaguesUICreateGuildView::OnClubReqChanged);
  inviteOnlyDropDown->changed.Add(this, &LeaguesUICreateGuildView::OnClubInviteChange);
  createClubButton->clicked.Add(this, &LeaguesUICreateGuildView::CreateClubButtonPressed);
}

void LeaguesUICreateGuildView::OnEnabled() {
  if (editClubMode) {
    PopulateCurrentClubData();
  } else {
    Prices::changed.AddOnce(this, &LeaguesUICreateGuildView::ShowCost);
    ShowCost();
    // FoundClub turns the button off until its answer comes; a newly opened form starts with it
    // on.
    createClubButton->SetInteractable(true);
  }
  OnLocalize();
}

void LeaguesUICreateGuildView::ShowCost() {
  createClubCostText->SetText(AmountText(LeaguesEconomy::CostToCreate));
}

void LeaguesUICreateGuildView::OnLocalize() {
  clubImageLabel->SetText(Localization::Localize("club_image", "CLUB IMAGE"));
  nameInputLabel->SetText(Localization::Localize("club_name", "CLUB NAME"));
  vipReqLabel->SetText(Localization::Localize("requirement_upper", "REQUIREMENT"));
  inviteOnlyLabel->SetText(
      Localization::WithColon(Localization::Localize("invite_only", "INVITE ONLY")));
}

void LeaguesUICreateGuildView::PopulateVipReqOptions() {
  std::vector<std::string> options;
  // The first option reads NONE whatever its amount is. The order must stay that of
  // GetRequirementOptions, because Requirement turns the chosen index back into an amount by it.
  for (const Decimal& amount : LeaguesEconomy::GetRequirementOptions())
    options.push_back(options.empty() ? Localization::Localize("none_upper", "NONE")
                                      : AmountText(amount));
  vipReqDropdown->SetOptions(options);
}

void LeaguesUICreateGuildView::PopulateInviteOnlyOptions() {
  // Index 0 lets anyone in and 1 asks for an invitation. OnClubInviteChange,
  // PopulateCurrentClubData and FoundClub count on this order.
  inviteOnlyDropDown->SetOptions({Localization::Localize("anyone_can_join", "ANYONE CAN JOIN"),
                                  Localization::Localize("invite_only", "INVITE ONLY")});
}

void LeaguesUICreateGuildView::PopulateCurrentClubData() {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return;
  // Once all five values are copied the draft equals the club, so SubmitClubEdit sends nothing
  // until one of them changes.
  clubImageId = club->AvatarId;
  clubName = club->Name;
  clubMotto = club->Motto;
  clubReqAmount = club->requiredVIPLevel;
  clubInviteReq = club->InviteRequired;
  clubImage->SetSprite(LeaguesUIManager::guildAvatarHandler().GetAvatarSpriteByID(clubImageId));
  nameInputField->SetText(clubName);
  if (mottoInputField) mottoInputField->SetText(clubMotto);
  vipReqDropdown->SetValue(LeaguesEconomy::GetIndexOfRequirementOption(clubReqAmount));
  inviteOnlyDropDown->SetValue(clubInviteReq ? 1 : 0);
}

// ---- changes ----

void LeaguesUICreateGuildView::OnClubNameChanged(const std::string& nameImputString) {
  // Trimmed, so that a name made only of spaces counts as empty later on.
  clubName = Trim(nameImputString);
  SubmitClubEdit();
}

void LeaguesUICreateGuildView::OnClubMottoChanged(const std::string& mottoInputChanged) {
  clubMotto = Trim(mottoInputChanged);
  SubmitClubEdit();
}

// The new sprite must already be in clubImage, since the id is looked up from it.
void LeaguesUICreateGuildView::OnClubImageChanged() {
  clubImageId =
      LeaguesUIManager::guildAvatarHandler().GetIDByAvatarSprite(clubImage->sprite(), false);
  SubmitClubEdit();
}

// An index past the end means no requirement: with four options, index 4 gives 0. Otherwise the
// fraction is cut off, so 2.5 would give 2.
static Decimal Requirement(int option) {
  const std::vector<Decimal>& options = LeaguesEconomy::GetRequirementOptions();
  return option < std::ssize(options) ? options[option].Truncate() : 0;
}

void LeaguesUICreateGuildView::OnClubReqChanged(int valueSelected) {
  clubReqAmount = Requirement(valueSelected);
  SubmitClubEdit();
}

void LeaguesUICreateGuildView::OnClubInviteChange(int valueSelected) {
  clubInviteReq = valueSelected != 0;
  SubmitClubEdit();
}

void LeaguesUICreateGuildView::SubmitClubEdit() {
  const GuildPtr club = editClubMode && Clubs() ? Clubs()->MyGuild() : nullptr;
  if (!club) return;
  // Leaving a field without a real change sends nothing: a space added after the name is trimmed
  // away, and the draft still equals the club.
  const bool same = clubName == club->Name && clubMotto == club->Motto &&
                    clubImageId == club->AvatarId && clubInviteReq == club->InviteRequired &&
                    clubReqAmount == club->requiredVIPLevel;
  if (!same) CreateClubButtonPressed();
}

// ---- telling the server ----

void LeaguesUICreateGuildView::CreateClubButtonPressed() {
  // An empty name holds back a change to any other field as well, since edits are sent through
  // here too.
  if (clubName.empty())
    return Tell(Localization::Localize("club_name_required", "Club requires a name."));
  editClubMode ? SaveMyClub() : FoundClub();
}

void LeaguesUICreateGuildView::SaveMyClub() {
  const GuildPtr club = Clubs()->MyGuild();
  if (!club) return;
  // The club object carries the new values to the server, as UpdateMyGuildInfo is handed nothing
  // but the callback.
  club->AvatarId = clubImageId;
  club->Name = clubName;
  club->Motto = clubMotto;
  club->InviteRequired = clubInviteReq;
  club->requiredVIPLevel = clubReqAmount.ToInt();
  const auto answered = [this](bool saved) {
    saved ? Tell(Localization::Localize("changes_saved", "CHANGES SAVED")) : TellOfFailure();
  };
  Clubs()->UpdateMyGuildInfo({this, answered});
}

void LeaguesUICreateGuildView::FoundClub() {
  // If the price cannot be paid, nothing is sent and the button stays usable.
  if (!WGStoreProxy::Affords({LeaguesEconomy::CostToCreate},
                             TrackerPurchasePoints::Club_Create_OOC))
    return;
  // After a refusal the name is still there, to be changed.
  const auto answered = [this](bool founded) {
    createClubButton->SetInteractable(true);
    if (!founded) return TellWhyNotFounded();
    // With the name gone, another tap asks for a name instead of founding a second club.
    clubName.clear();
    nameInputField->SetText("");
  };
  // Off while the purchase is under way, so that a second tap cannot send it twice. Either answer
  // turns it on again.
  createClubButton->SetInteractable(false);
  // Read from the picture itself, because the crest grid can change that without telling this
  // form. The invitation and the requirement are likewise read from their dropdowns, not from the
  // draft.
  const int crest =
      LeaguesUIManager::guildAvatarHandler().GetIDByAvatarSprite(clubImage->sprite(), true);
  Clubs()->PurchaseGuild(crest, clubName, clubMotto, inviteOnlyDropDown->value() != 0,
                         Requirement(vipReqDropdown->value()).ToInt(), {this, answered});
}

void LeaguesUICreateGuildView::TellWhyNotFounded() {
  // A refusal with the order still open is not reported as a failure, but as an order that waits.
  Orders::IsOpen(LeaguesServerController::clubs_index) ? Tell(OrderWaits()) : TellOfFailure();
}

void LeaguesUICreateGuildView::Tell(const std::string& message) {
  showMessageFlyout.empty() ? WGMessageFlyout::Tell(message) : showMessageFlyout(message);
}

}  // namespace KVQ::Social::Leagues

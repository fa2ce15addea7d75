/*
 * Fills a window with the rivals who can be attacked instead, and passes the choice to the attack
 * screen. The random rival comes first, then the revenge list, one copied row each. A tap on a row
 * reaches Choose, which closes the window at once while the curtain turns black and the
 * restaurants are exchanged behind it.
 */
#include "games/restaurant/rivals/screens/LDQRevengePopup.h"

#include "engine/ui/controls/ScrollView.h"
#include "features/raids/RaidAvatars.h"
#include "games/restaurant/rivals/screens/LDQRaidAttackScreenTransition.h"
#include "ui/windows/KVQWindow.h"

namespace Larderlux {

DESCRIBE(LDQRevengeListItem, Component) {
  REQUIRED(userPicture, labelBody, buttonBlue, buttonGreen);
}
DESCRIBE(LDQRevengePopup, Component) {
  REQUIRED(closeButton, scrollRect, moldkitListItem);
}

void LDQRevengeListItem::Initialize(const UserRestaurantProfile& rival,
                                    Callback<void(const UserRestaurantProfile&)> onClick,
                                    bool isRandomTarget, std::string_view buttonText,
                                    bool isCurrentTarget) {
  RaidAvatars::Show(*userPicture, rival.avatarId);
  labelBody->SetText(rival.name);
  buttonBlue->object()->SetActive(isRandomTarget);
  // A revenge rival with nothing left to attack keeps the row but gets no button.
  buttonGreen->object()->SetActive(!isRandomTarget && rival.map.ContainsAttackableObjects());
  Button* const button = isRandomTarget ? buttonBlue : buttonGreen;
  // The rival already on screen stays listed, but cannot be chosen again.
  button->SetInteractable(!isCurrentTarget);
  // The rival is captured by value, because the tap comes long after the caller's reference may
  // have ended.
  button->clicked.Add(this, [onClick, rival] { onClick(rival); });
  if (!buttonText.empty()) button->object()->GetBelow<Label>(true)->SetText(buttonText);
}

void LDQRevengePopup::OnStart() {
  closeButton->clicked.Add(this, [this] { KVQWindow::CloseWindow(object()); });
}

void LDQRevengePopup::Initialize(const UserRestaurantProfile& randomRival,
                                 const std::vector<UserRestaurantProfile>& revengeList) {
  if (std::exchange(filled_, true)) return;  // a second tap finds the same window
  AddRow(randomRival, OpponentType::Random);
  for (const UserRestaurantProfile& rival : revengeList) AddRow(rival, OpponentType::Revenge);
}

void LDQRevengePopup::AddRow(const UserRestaurantProfile& rival, OpponentType type) {
  const auto* const screen = LDQAttackScreenMain::Instance();
  const bool random = type == OpponentType::Random;
  SceneObject::Copy(moldkitListItem, scrollRect->content)
      ->Get<LDQRevengeListItem>()
      ->Initialize(
          rival,
          {this, [this, type](const UserRestaurantProfile& chosen) { Choose(chosen, type); }},
          random, random ? "RANDOM" : "REVENGE", screen && screen->IsCurrentOpponent(rival));
}

void LDQRevengePopup::Choose(const UserRestaurantProfile& rival, OpponentType type) {
  auto* const screen = LDQAttackScreenMain::Instance();
  auto* const curtain = LDQRaidAttackScreenTransition::Instance();
  // The first tap wins, and later ones are ignored while the window closes. Without an attack
  // screen the flag stays unset, as the exchange is not reached.
  if (!screen || std::exchange(chosen_, true)) return;
  // The second action runs first: it is the middle, at full black, and the one above it follows
  // when the picture is clear. They are bound to the curtain and the screen, because this popup is
  // closed below before either runs.
  curtain->ExtendCurtains(RaidAttackActionType::None,
                          {curtain, [curtain] { curtain->WithdrawCurtains(0, true); }},
                          {screen, [screen, rival, type] {
                             // The pointer leads to the copy held by this action. The restaurant
                             // must be in place before its targets are asked for.
                             screen->ShowUserRestaurant(&rival, type);
                             screen->ShowAttackSpots(0.2f);
                           }});
  KVQWindow::CloseWindow(object());
}

}  // namespace Larderlux

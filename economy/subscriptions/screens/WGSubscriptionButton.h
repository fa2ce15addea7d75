#pragma once
// A button that leads to a ticket's window, and shows its price or that the player has it. It hides
// in games without tickets.

#include "app/Steps.h"
#include "economy/catalogue/SubScriptionType.h"
#include "engine/scene/Component.h"

class PanelryNetworkedButton;

enum class SubButtonLocation { ordinary, leagues, coinStore };
ENUM_NAMES(SubButtonLocation, ordinary, leagues, coinStore)

class WGSubscriptionButton : public Component {
 public:
  SubButtonLocation location = SubButtonLocation::ordinary;
  SubScriptionType subPackage = SubScriptionType::GOLDEN_TICKET;
  Ref<PanelryNetworkedButton> targetButton;
  // These are optional.
  Ref<SceneObject> targetParentObject;  // an ordinary button's window, which gives way
  Ref<SceneObject> noSubGroup, hasSubGroup;
  Ref<Label> costText;

  // Clubs tell in their own way that there is no connection.
  static inline Lasting<Steps<>> OfflineInClubs;
  // In some games either ticket stands for both.
  static bool TicketsCountAsOne();

  void UpdateUI();
  void ClickButton();  // Nothing calls this yet. As by a finger.
  void onClickButton(bool connected);

  void OnStart() override;
  void OnEnabled() override;

 private:
  bool silver() const { return subPackage == SubScriptionType::SILVER_TICKET; }
  void NoteStore() const;
  void OnStoreClosed();
};

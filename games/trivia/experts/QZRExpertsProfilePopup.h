#pragma once
// One expert at full size, above the collection, with the button that buys its next star.

#include "engine/scene/Component.h"

class QZRExpert;
class QZRExpertDisplay;
class QZRExpertProgressData;

class QZRExpertsProfilePopup : public Component {
 public:
  Ref<QZRExpertDisplay> eDisplay;
  Ref<Button> upgradeButton, closeButton, storeButton;
  Ref<SceneObject> upgradeSection;
  Ref<Label> upgradeCostText, upgradeCardsText, rarityText;
  Action onClose;
  Action onOpenStore;  // the collection knows the way there and back

  void Init(const QZRExpert& expert, const QZRExpertProgressData& data);
  void DisplayExpertData(const QZRExpert& expert, const QZRExpertProgressData& data,
                         bool fromUpgrade);
  void Upgrade();
  void OpenStore();
  void Close();

 private:
  const QZRExpert* displayingExpert = nullptr;
  const QZRExpertProgressData* progData = nullptr;
};

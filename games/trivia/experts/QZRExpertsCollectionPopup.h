#pragma once
// All experts, section by section, with those that are ready for their next level on top. A tap on
// one that the player has opens its profile.

#include "engine/scene/Component.h"
#include "games/trivia/experts/QZRExpert.h"
#include "ui/windows/Popup.h"

#include <map>

class QZRExpertDisplay;
class QZRExpertProgressData;
class QZRExpertsCollectionPopup;

class QZRExpertCategoryDisplay : public Component {
 public:
  Ref<Label> titleText;
  Ref<SceneObject> cardsParent;

  void Init(const SceneObject* displayMoldkit, const QZRCategoryExpertEcon& incEcon,
            QZRExpertsCollectionPopup* myPopup);
  void RefreshDisplay();  // of those that are ready: lets go of who no longer is
  QZRExpertDisplay* CardOf(const QZRExpert& expert) const;

 private:
  std::map<const QZRExpert*, Ref<QZRExpertDisplay>> myDisplays;
  QZRCategoryExpertEcon myEcon;
};

class QZRExpertsCollectionPopup : public Popup {
 public:
  SceneObject *expertDisplayMoldkit = nullptr, *catDisplayMoldkit = nullptr;
  Ref<SceneObject> sectionParent;
  Ref<Button> infoButton, homeButton, coinStoreButton, gemStoreButton;
  Ref<SceneObject> infoPanel;
  Ref<Label> progressText, infoCooldownText;
  Ref<ScrollView> scrollView;
  Action onStartAction;  // once, when the list stands

  void Init();
  void DisplayExpert(const QZRExpert& expert, const QZRExpertProgressData* data,
                     QZRExpertDisplay* display);
  void UpdateExpert(const QZRExpert& exp, const QZRExpertProgressData* data,
                    QZRExpertDisplay* display);
  void OnClickCoinBalance() { VisitStore("", nullptr); }
  void OnClickGemBalance();
  // Gives way to the store and comes back after it, with the profile of `from` if there is one.
  void VisitStore(const std::string& focus, const QZRExpert* from);
  void HideInfo() { infoPanel->SetActive(false); }

  void OnCreated() override { StartRoutine(Build()); }

 private:
  Routine Build();
  QZRExpertCategoryDisplay* AddSection(const QZRCategoryExpertEcon& econ);
  QZRExpertDisplay* CardOf(const QZRExpert& expert) const;

  std::vector<Ref<QZRExpertCategoryDisplay>> catDisplays;
  Ref<QZRExpertCategoryDisplay> upgradeDisplay;
};

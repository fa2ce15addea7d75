#pragma once
// What Attack Madness and Raid Madness do alike: they keep a tally of the level in play, introduce
// themselves once a run, and show their ladder in the list of events.

#include "events/frame/listeners/ForestListener.h"
#include "events/points/PointEventHandler.h"

#include <map>

class MadnessProgress : public PointEventProgress {
 public:
  std::map<std::string, int> pointsCollectedDuringGameLevel;  // by the name of the gameplay mode

  Json Encode(TemplateModel destination = TemplateModel::Server) const override;
  bool Decode(const Json& saved, TemplateModel source = TemplateModel::Server) override;

 protected:
  using PointEventProgress::PointEventProgress;
};

class MadnessEventHandler : public PointEventHandler, public ForestListener {
 public:
  MadnessProgress& ProgressData() override = 0;

  int PointsCollectedInLevel();
  void SetPointsCollectedInLevel(int points);  // saves
  void ShowPopup(bool firstTime);

  void OnGameSceneBegan() override { ShowPopup(true); }
  void OnMenuLoaded() override;
  void OnNewForestShown() override { ShowPopup(true); }
  void OnMainMenuButtonPressed(bool) override {
    if (!EventCompleted()) ShowPopup(false);
  }
  void OnGameButtonPressed(bool) override { ShowPopup(false); }
  std::string GetGameButtonText() override;

 protected:
  virtual void OpenPopup() = 0;
  SceneObject* OfferReward(bool overWindows, Action onClose = {});  // none without one

  bool EarnsPoints() { return IsEventValid() && !EventCompleted(); }
  std::string LobbyText(std::string_view callToAction, int points);
};

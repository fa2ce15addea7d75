#pragma once
// The two windows of Forest Master: what the forest in hand will pay, and the prize of the one just
// completed.

#include "events/frame/kit/EventWindow.h"

class ForestMasterEventHandler;

class ForestMasterWindow : public EventPopup {
 public:
  Ref<Label> coinText, acornText;

 protected:
  ForestMasterEventHandler* handler() const;
  void ShowPrize(bool showCurrentLevel);
};

class ForestMasterPopup : public ForestMasterWindow {
 public:
  Ref<Button> growButton;
  Ref<Slider> progressBar;
  Ref<Label> progressText, timerText;

  void OnGrowButtonClicked();
  void OnStart() override;

 private:
  void Refresh();
};

class ForestMasterRewardPopup : public ForestMasterWindow {
 public:
  Ref<Button> collectButton;
  Ref<Label> completedText;  // names the forest, as by now the next one lies behind the window

  void OnCollectClicked();
  void Close();
  void OnStart() override;
};

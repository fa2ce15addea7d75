#pragma once
// Calls after a player of the trivia game who leaves almost as soon as he has come: one
// notification a run, a few seconds later, that leads to a store page. The server switches it on
// and gives the words.

#include "app/KestrelSingleton.h"

#include <string>

class InstallRecapture : public KestrelSingleton<InstallRecapture> {
 public:
  void OnServerSync();
  void BlastRecaptureNotification();

  void OnPause(bool paused) override;
  void OnQuit() override { BlastRecaptureNotification(); }

 private:
  void InitKestrelSingleton() override;
  bool isFeatureEnabled = false;
  int levelThreshold = 0;  // the highest level that still gets it
  std::string urlImage, message, urlStore;
  bool notifBlasted = false;
};

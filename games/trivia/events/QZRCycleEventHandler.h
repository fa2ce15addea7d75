#pragma once
// What Trivia Pursuit, Trivia Masters and the Star Championship do alike: their progress belongs to
// the server's time stamp, they follow their data while they run, show their window once by
// themselves, and are over at their end.

#include "events/frame/WGEventHandler.h"

class EventData;
class QZREventProgression;

class QZRCycleEventHandler : public WGEventHandler {
 public:
  void ResetEventProgress();

  void Init(const EventRecord& record) override;
  void OnDataUpdated(const EventRecord& record) override;
  bool EventCompleted() override;
  bool IsChallengeCompleted() override { return EventCompleted(); }
  ProgressStamp LastProgress() override;

  void OnGameSceneBegan() override;
  void OnMainMenuButtonPressed(bool connected) override;
  std::string GetMainMenuButtonText() override;
  std::string GetGameButtonText() override { return GetMainMenuButtonText(); }
  SpriteRef GetEventIcon() override;

 protected:
  virtual QZREventProgression& progress() = 0;
  virtual void ClearProgress() = 0;  // begins a fresh record
  virtual void FollowData() = 0;     // the progress is loaded, and will be saved
  virtual void ShowEventWindow() = 0;
  virtual bool MayIntroduce() const { return true; }

  // From "min" to "max" under these keys; never the wrong way round.
  static void ReadInterval(const EventData& economy, std::string_view minKey, int& min,
                           std::string_view maxKey, int& max);
  static int PlayerLevel();

  // Shows a prize that came with new data, at a moment when no question is asked.
  Action showPrizeLater_;
};

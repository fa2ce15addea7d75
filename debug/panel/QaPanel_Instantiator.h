#pragma once
// The gate of all debug tools: on a test device it starts the panel, elsewhere it removes itself
// and nothing of them exists. It lives through all scenes and carries what pages need to go on
// after their press, and the screenshot key. The reports for the HUD are DebugTexts.

#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "engine/draw/Picture.h"

class QaPanel_Instantiator : public KestrelSingleton<QaPanel_Instantiator> {
 public:
  static constexpr size_t kMostPictures = 64;  // of the memory stress, 1 MB each

  std::string screenshot = "F12";  // the key

  static void SaveScreenshot(int superSize);  // into the data folder
  static std::string GetGitlog();
  static std::string AccessValue();  // what the servers ask of test tools; a setting

  // Takes more and more memory up to a bound, and lets it go again.
  void StartMemoryStress();
  size_t stressPictures() const { return pictures_.size(); }  // For tests.

  static void StartSendingAllNofis();
  static inline Lasting<Steps<>> SendsAllNotifications;  // games add their own

  void StartExitApp(int count);

  void OnStart() override;
  void OnLateUpdate() override;

 private:
  Routine StressMemory();
  Routine ExitApp(int count);

  RoutineHandle stress_;
  std::vector<Picture> pictures_;
};

// Nothing uses this yet. For a developer's own tools.
class QaPanelShortcuts {
 public:
  enum class PinnedCheats { None, BestOfReelCheats, AllReelCheats };
  static PinnedCheats& pinnedCheats;

  static void AddDebug();
  static void ShowDebugPanel();  // or hides it
  static void ToggleAllReelCheats();
};

// For objects of a template that only testers are to see.
class DisableOnNonCompanyDevice : public Component {
 public:
  void OnCreated() override;
};

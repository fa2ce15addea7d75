#pragma once
// Shares the game with friends: a picture of the screen or a fixed one, with a link that leads them
// to the level being played.

#include "app/KestrelSingleton.h"
#include "app/Steps.h"
#include "engine/draw/Texture.h"

#include <string>
#include <string_view>
#include <vector>

// The level that a shared link leads to.
struct SharedLevel {
  std::string letters;  // of the wheel: "WORD"
  std::string name;     // empty: no level
  std::vector<std::string> answers, found;
};

class WGScreenshotter : public KestrelSingletonSelfGenerating<WGScreenshotter> {
 public:
  // the word board answers
  static inline Lasting<Question<SharedLevel>> LevelToShare{"WGScreenshotter.LevelToShare"};

  TextureRef tex;            // the last capture, until ClearScreenshot
  Action OnScreenshotTaken;  // once it is taken, and shared if it was to be

  void DoTakeScreenshot(bool share);
  Routine TakeScreenshot();       // and shares it
  Routine TakeQuickScreenShot();  // only into `tex`
  void ClearScreenshot() { tex = nullptr; }
  void ShareDefault();  // a fixed picture of the game

  std::string CurrentLevelLink() const;
  static std::string urlShare();

  void OnCreated() override;

 private:
  Picture Capture();
  void Share(const std::string& imagePath);
};

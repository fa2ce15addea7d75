#pragma once
// How the test bot plays one game's board. This base never acts, so a game without a solver of its
// own is played by presses alone. A solver enters itself from its own file:
//
//   static const AutopilotGameplay::Entry<ZVTAutopilotGameplay> entry(Games{GameId::Tilewhirl});

#include "app/SceneType.h"
#include "app/Steps.h"
#include "engine/scene/Component.h"

namespace quorvale::Autopilot {

class AutopilotGameplay : public Component {
 public:
  int LevelsToTest = 0;  // above this level it leaves some steps to the bot's own wandering

  virtual bool IsExecutable() { return false; }  // whether it acts in this step
  virtual void RunAction() {}
  virtual void OnSceneLoaded(SceneType) {}
  virtual void OnSceneUnloaded(SceneType) {}

  // That of the running game on the object, added when it is missing.
  static inline Lasting<Question<AutopilotGameplay*, SceneObject&>> OfGame{"Autopilot.gameplay"};

  template <class T>
  struct Entry {
    explicit Entry(Games games, std::source_location from = std::source_location::current()) {
      OfGame().Add(
          games, [](SceneObject& bot) -> AutopilotGameplay* { return bot.GetOrAdd<T>(); }, from);
    }
  };

 protected:
  bool BeyondLevelsToTest() const;
  bool Wanders() const;  // draws whether this step is left to the presses
};

}  // namespace quorvale::Autopilot

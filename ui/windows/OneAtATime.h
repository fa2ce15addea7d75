#pragma once
// Who may show while something else shows. From the front to the back:
//
//  - A lesson dims all else, so what it says, which may be a window, stays in sight. A fly-out
//    waits until it is over; one that has come before is out of sight for so long.
//  - A fly-out waits for no window. One with a background of its own puts the windows below it out
//    of sight until it closes. The back key is for the fly-out and not for them.
//  - Windows take turns.
//  - Windows and fly-outs that were asked for before another scene was laid over theirs wait until
//    it is gone. Those that it opens itself do not wait for them.
//  - A notice (KVQWindowSetting) or a tip waits until nothing covers the place that it belongs to,
//    and gives way to whatever comes. Those that come by themselves take turns, too.
//
// Managers of windows and tooltips keep to this by themselves. What else comes without being asked
// for, such as a bubble on a board, waits for its turn and takes it:
//
//   co_await While([] { return OneAtATime::MustWait(); });
//   OneAtATime::Begin(*bubble);  // and End, if it is kept

#include "engine/scene/Routine.h"

class Component;
class SceneObject;

class OneAtATime {
 public:
  // Whether a window, a fly-out, a lesson, an ad or another scene stands in front of the thing, or
  // is about to. Nothing covers its own parts. Without a thing: of lobby or level.
  static bool IsCovered(const SceneObject* thing = nullptr);
  // Covered, or not its turn.
  static bool MustWait(const SceneObject* bubble = nullptr);
  static void Begin(SceneObject& bubble);  // its turn, until it is destroyed
  static void End(SceneObject& bubble);

  // ---- for the managers of windows ----
  static void Join(Component* manager);
  static bool IsInLesson();
  static void HideWhatIsBehind();                    // after a lesson or a fly-out has come or gone
  static Routine Announce(Ref<SceneObject> notice);  // from its wait to its end
};

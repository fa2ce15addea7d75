#pragma once
// Calls that come a little later, for those who have no object of their own to wait on, and long
// lists spread over several frames. Lives for the whole run.

#include "app/KestrelSingleton.h"

#include <algorithm>

class AsyncExecution : public KestrelSingletonSelfGenerating<AsyncExecution> {
 public:
  // Once, after so many seconds of game time; not at all when the owner of the callback is gone.
  void Async(Action callback, float seconds);

  static void StopAllExecution();  // Nothing calls this yet.
  void HaltActions();

  // Nothing calls this yet. Calls `action` for each item, `batchSize` items a frame. The items
  // beyond the last full batch join the first ones. Start it as a routine; it ends a frame after
  // the last call.
  template <class T>
  Routine MultiAsync(std::vector<T> items, Callback<void(T)> action, int batchSize) {
    const size_t batch = static_cast<size_t>(std::max(batchSize, 1));
    const size_t frames = std::max<size_t>(items.size() / batch, 1);
    for (size_t i = 0; i < items.size(); ++i)
      StartRoutine(MultiAction<T>(static_cast<int>(i / batch % frames), action, items[i]));
    for (size_t frame = 0; frame <= frames; ++frame) co_await NextFrame();
  }
  template <class T>
  Routine MultiAction(int framesToWait, Callback<void(T)> action, T argument) {
    for (int i = 0; i < framesToWait; ++i) co_await NextFrame();
    action(argument);
  }

  void OnCreated() override;
};

#pragma once
// A place where features plug themselves in: functions that run one after another, by order number.
// The lower floor owns the list and runs it; a feature adds its step from its own .cpp and is known
// to nobody:
//
//   static const Step menuMusic(WGLaunchSceneManager::LobbyStarts(), 10,
//                               [] { WGMusicController::Play(MusicType::Menu); });
//
// A Question is the same for something that the lower floor wants to know, and that one feature can
// tell it:
//
//   static const Answer playing(PlayerHooks::Get().playingDailyChallenge,
//                               [] { return WGDailyChallengeManager::PlayingChallenge(); });
//
// Both belong to the program, not to a run of the game: they stay when a test starts afresh.

#include "engine/scene/Callback.h"

#include <type_traits>
#include <vector>

template <class... Args>
class Steps {
 public:
  using Function = void (*)(Args...);

  void Add(int order, Function run) {
    auto place = steps_.begin();
    while (place != steps_.end() && place->order <= order) ++place;
    steps_.insert(place, {order, run});
  }
  // One that fails is logged and does not stop the others.
  void Run(Args... args) const {
    for (const auto& step : steps_) Guard::Run(nullptr, [&] { step.run(args...); });
  }

 private:
  struct Entry {
    int order;
    Function run;
  };
  std::vector<Entry> steps_;
};

template <class... Args>
struct Step {
  Step(Steps<Args...>& steps, int order, std::type_identity_t<void (*)(Args...)> run) {
    steps.Add(order, run);
  }
};

// Until somebody answers, the answer is an empty value.
template <class T>
struct Question {
  T operator()() const { return answer ? answer() : T(); }
  T (*answer)() = nullptr;
};

template <class T>
struct Answer {
  Answer(Question<T>& question, std::type_identity_t<T (*)()> answer) { question.answer = answer; }
};

#pragma once
// How a lower floor lets features take part without knowing them. Steps are functions that run one
// after another, by order number. The lower floor owns the list and runs it; a feature adds its
// step from its own .cpp, for the games that it is meant for:
//
//   static const Step menuMusic(kAllGames, WGLaunchSceneManager::LobbyStarts(), 10,
//                               [] { WGMusicController::Play(MusicType::Menu); });
//
// A Question is something that the lower floor wants to know, or have done, and that one feature a
// game answers. Where several things belong together, the answer is an object with an interface.
//
//   static const Answer playing(kWordGames, PlayerHooks::Get().playingDailyChallenge,
//                               [] { return WGDailyChallengeManager::PlayingChallenge(); });
//
// Only what has to go up is a hook: a floor that can call its provider does so.

#include "app/Plugs.h"
#include "engine/scene/Callback.h"

#include <type_traits>

template <class... Args>
class Steps {
 public:
  using Function = void (*)(Args...);

  Steps() = default;
  explicit Steps(std::string_view name) : steps_(name) {}  // for the driver's `order NAME`

  void Add(int order, Function run, Games games = kAllGames,
           std::source_location from = std::source_location::current()) {
    steps_.Add({games, order, {}, from}, run);
  }
  // One that fails is logged and does not stop the others.
  void Run(Args... args) const {
    steps_.ForEach([&](Function run) { Guard::Run(nullptr, [&] { run(args...); }); });
  }

 private:
  Plugs<Function> steps_;
};

template <class... Args>
struct Step {
  Step(Games games, Steps<Args...>& steps, int order, std::type_identity_t<void (*)(Args...)> run,
       std::source_location from = std::source_location::current()) {
    steps.Add(order, run, games, from);
  }
};

class AnyQuestion {
 public:
  struct Open {
    std::string_view name;
    int asked;  // in vain, since the program began
  };
  // Those that nobody answers in the running game, by name. The driver lists them: `unanswered`.
  static std::vector<Open> Unanswered();

 protected:
  explicit AnyQuestion(std::string_view name);
  AnyQuestion(const AnyQuestion& other) : AnyQuestion(other.name_) {}
  AnyQuestion& operator=(const AnyQuestion& other) = default;
  ~AnyQuestion();
  virtual bool answered() const = 0;

  std::string_view name_;
  mutable int askedInVain_ = 0;
};

// Question<bool, int> takes an int and gives a bool. Where nobody answers, it gives an empty value.
template <class T, class... Args>
class Question final : public AnyQuestion {
 public:
  using Function = T (*)(Args...);

  explicit Question(std::string_view name) : AnyQuestion(name) {}

  T operator()(Args... args) const {
    if (const Function function = Find()) return function(static_cast<Args>(args)...);
    ++askedInVain_;
    return T();
  }
  bool answered() const override { return Find(); }

  void Add(Games games, Function function, std::source_location from) {
    answers_.Add({games, 0, std::string(name_), from}, function);
  }
  Function answer = nullptr;  // for tests only; goes before all others

 private:
  Function Find() const {
    if (answer) return answer;
    const Function* const found = answers_.Find(name_);
    return found ? *found : nullptr;
  }
  Plugs<Function> answers_{"answer to"};
};

template <class T, class... Args>
struct Answer {
  Answer(Games games, Question<T, Args...>& question, std::type_identity_t<T (*)(Args...)> answer,
         std::source_location from = std::source_location::current()) {
    question.Add(games, answer, from);
  }
};

#include "engine/scene/tweens/TweenState.h"

void TweenState::Seek(double time, bool quiet) {
  // Hooks may end or move this very tween: then the rest of the step is void.
  const unsigned turn = ++seeks_;
  const auto goOn = [&](HookKind hook) {
    if (!quiet) Call(hook);
    return seeks_ == turn && !gone();
  };

  at_ = time;
  quiet_ = quiet;
  if (!begun_) {
    if (time < delay) return;
    begun_ = true;
    Begin();
    if (!goOn(Tween::kStart)) return;
  }

  const bool ended = time >= total() - kNearly;
  if (ended) at_ = total();
  const double played = at_ - delay;
  const int64_t loop = ended ? std::max<int64_t>(loops, loop_ + 1) - 1 : LoopAt(played);
  // A tiny loop after a long frame: nobody misses the ones in between.
  loop_ = std::clamp(loop_, loop - kMostLoops, loop + kMostLoops);
  while (loop_ != loop) {
    const bool forward = loop_ < loop;
    ShowInLoop(forward ? 1 : 0);
    if (!goOn(Tween::kStep)) return;
    if (forward && !goOn(Tween::kLoop)) return;
    loop_ += forward ? 1 : -1;
    if (order == Loop::kRestart) Rewind(!forward);
  }

  const double length = Length();
  ShowInLoop(ended || length <= 0 ? played >= 0 : played / length - static_cast<double>(loop));
  if (!goOn(Tween::kStep)) return;
  if (!ended) {
    completed_ = false;
  } else if (!completed_) {
    if (!goOn(Tween::kLoop)) return;
    completed_ = true;
    if (!quiet) Call(Tween::kComplete);
  }
}

int64_t TweenState::LoopAt(double played) const {
  if (played <= 0) return 0;
  const double length = Length();
  // An endless one without length runs once a frame.
  if (length < 0.001 && loops < 0) return loop_ + 1;
  const auto loop = static_cast<int64_t>(std::min(played / length, 1e15));
  return loops < 0 ? loop : std::min<int64_t>(loop, loops - 1);
}

void TweenState::ShowInLoop(double part) {
  part = std::clamp(part, 0., 1.);
  Show(order == Loop::kBackAndForth && loop_ % 2 ? 1 - part : part);
}

void TweenState::Call(HookKind kind) {
  for (size_t i = 0; i < hooks.size(); ++i) {
    if (hooks[i].first != kind) continue;
    const Action then = hooks[i].second;  // it may add hooks
    Guard::Call(then);
  }
}

void TweenState::Complete() {
  if (!active() || std::exchange(completing_, true)) return;  // its own hooks may ask for it too
  if (loops < 0) loops = static_cast<int>(std::min<int64_t>(loop_ + 1, 1 << 30));
  if (!begun_) Seek(delay);  // its length may depend on the start value
  if (active()) Seek(total());
  completing_ = false;
}

void TweenState::Restart() {
  if (gone()) return;
  if (begun_) Seek(-1, true);
  at_ = 0;
  paused = false;
}

void TweenState::Kill() {
  if (!active()) return;
  killed_ = true;
  for (const auto& inner : nested()) inner->Kill();
}

void TweenState::Forget() {
  killed_ = true;
  const auto freed = std::move(hooks);
  for (const auto& inner : nested()) inner->Forget();
}

void SequenceState::Add(Place place, std::shared_ptr<TweenState> tween, double at) {
  parts_.push_back({place, at, std::move(tween)});
  Arrange();
}

std::vector<std::shared_ptr<TweenState>> SequenceState::nested() const {
  std::vector<std::shared_ptr<TweenState>> nested;
  for (const Part& part : parts_) nested.push_back(part.tween);
  return nested;
}

// Parts that go by speed know their length only once they have begun.
void SequenceState::Arrange() {
  double end = 0, last = 0;
  for (Part& part : parts_) {
    if (part.place == kAppend) last = end;
    if (part.place != kInsert) part.start = last;
    end = std::max(end, part.end());
  }
  seconds = end;
}

void SequenceState::Show(double part) {
  const unsigned turn = seeks();
  const double to = part * seconds;
  if (to < shown_) return Back(to);
  // From edge to edge, so that a long frame calls and moves everything in its true order.
  do {
    shown_ = NextEdge(to);
    Forward(shown_);
    if (seeks() != turn || gone()) return;
  } while (shown_ < to);
  Arrange();
}

double SequenceState::NextEdge(double to) const {
  double next = to;
  for (const Part& part : parts_)
    for (const double edge : {part.start, part.end()})
      if (edge > shown_) next = std::min(next, edge);
  return next;
}

void SequenceState::Forward(double to) {
  const unsigned turn = seeks();
  for (size_t i = 0; i < parts_.size(); ++i) {
    const Part part = parts_[i];  // a call may add parts
    if (to < part.start || part.tween->completed() || part.tween->gone()) continue;
    part.tween->Seek(to >= part.end() ? part.tween->total() : to - part.start, quiet());
    if (seeks() != turn || gone()) return;
  }
}

void SequenceState::Back(double to) {
  const unsigned turn = seeks();
  const double from = std::exchange(shown_, to);
  for (size_t i = parts_.size(); i-- > 0;) {
    const Part part = parts_[i];
    if (from <= part.start || to >= part.end() || !part.tween->begun() || part.tween->gone())
      continue;
    part.tween->Seek(to <= part.start ? -1 : to - part.start, quiet());
    if (seeks() != turn || gone()) return;
  }
}

void SequenceState::Rewind(bool toEnd) {
  shown_ = toEnd ? seconds : 0;
  for (size_t i = 0; i < parts_.size(); ++i) {
    TweenState& tween = *parts_[toEnd ? i : parts_.size() - 1 - i].tween;
    if (tween.begun() && !tween.gone()) tween.Seek(toEnd ? tween.total() : -1, true);
  }
}

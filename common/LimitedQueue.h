#pragma once
// Nothing uses this yet. A queue that forgets its oldest items when it grows beyond its limit.

#include <deque>
#include <utility>

template <class T>
class LimitedQueue {
 public:
  explicit LimitedQueue(int limit) : Limit(limit) {}

  int Limit;  // at least 1; a new one counts from the next item on

  void Enqueue(T item) {
    while (!items_.empty() && static_cast<int>(items_.size()) >= Limit) items_.pop_front();
    items_.push_back(std::move(item));
  }
  int count() const { return static_cast<int>(items_.size()); }
  auto begin() const { return items_.begin(); }  // the oldest first
  auto end() const { return items_.end(); }

 private:
  std::deque<T> items_;
};

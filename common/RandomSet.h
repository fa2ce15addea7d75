#pragma once
// Draws whole numbers at random, each as likely as its weight says. What was drawn is out until it
// is put back, unless `replacement` is set. Features use the numbers as indexes of rewards, words
// or levels.

#include <map>
#include <optional>
#include <vector>

class RandomSet {
 public:
  bool replacement = false;  // what is drawn stays in

  void add(int item, float weight);           // an error in the log when it is in the set already
  void addIntRange(int lowest, int highest);  // both included, all equally likely
  int roll(bool unweighted = false);          // 0 when none is left that can be drawn
  std::vector<int> stream(int count);         // that many, or all there are, from the full set

  void use(int item);      // takes it out
  void replace(int item);  // puts it back
  void reset();            // puts all back
  void clear();

  int count() const { return static_cast<int>(items_.size()); }
  int remainingCount() const { return count(); }
  float getWeight(int item) const;  // 0 when it is not in, or out
  void printBuckets() const;        // Nothing calls this yet. To the log.

  static int singleInRange(int lowest, int highest);        // both included
  static int singleInRange(const std::vector<int>& range);  // from its first to its last

 private:
  using Weights = std::map<int, float>;
  std::optional<int> Draw(bool unweighted) const;
  std::optional<int> Take(bool unweighted);  // none when nothing can be drawn
  static void Move(int item, Weights& from, Weights& to);

  Weights items_, used_;
};

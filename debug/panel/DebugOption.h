#pragma once
// One row of a debug page: a button, or a value that is shown and perhaps edited. Pages make them
// through DebugRows; the panel and the driver read and press them. Values travel as texts.

#include <climits>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct DebugOption {
  enum class Kind { Button, ReadOut, Toggle, Number, Text };

  // ---- said of a row in its page's table ----
  DebugOption& HidesPanel();  // after it was pressed
  // While that does not hold the row is pale, does nothing and tells `why`.
  DebugOption& Needs(std::function<bool()> holds, std::string why);
  DebugOption& Otherwise(std::string placeholder);  // what it reads then; else "", 0 or False
  DebugOption& Range(int lowest, int highest, int increment = 1);  // of a number

  // ---- for the panel and the driver ----
  std::string Obstacle() const;  // why it cannot be used now; empty when it can
  std::string Read() const { return read && Obstacle().empty() ? read() : placeholder_; }
  // Each gives the reason when it did nothing. A press may change the page, which ends its rows:
  // press a copy.
  std::string Press() const;
  std::string Write(const std::string& text) const;

  std::string member;  // names the row in scripts and in the tree; no two alike on a page
  std::string category, label;
  int sort = 0;
  Kind kind = Kind::Button;
  std::function<void()> press;
  std::function<std::string()> read;
  std::function<bool(const std::string&)> write;  // false: no value of its kind
  int min = INT_MIN, max = INT_MAX, step = 1;
  std::string absent;  // the page or text that it leads to, when this build has none such

 private:
  struct Need {
    std::function<bool()> holds;
    std::string why;
  };
  std::vector<Need> needs_;
  std::string placeholder_;
  bool hidesPanel_ = false;
};

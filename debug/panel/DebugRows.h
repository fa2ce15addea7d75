#pragma once
// The table of a debug page, written a line a row: member, label, sort, and what the row does. See
// debug/README.md.
//
// What a row does or reads is a function or a pointer to a member. One that belongs to a manager,
// or takes it as its first argument, gets the living one; without it the row is pale and says so.

#include "debug/panel/DebugOption.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"

#include <deque>
#include <type_traits>

class DebugRows {
 public:
  using Name = std::string_view;
  static constexpr Name kMain = "BrannochDebugOptionsMain";

  // ---- the first row, whose heading is the page's title; label and sort may be changed on it ----
  DebugOption& Back(Name title);  // to the running game's home page
  DebugOption& BackToMain(Name title);
  DebugOption& BackToParent(Name page);

  void In(Name category) { category_ = category; }  // the heading of the rows that follow

  template <class F>
  DebugOption& Button(Name member, Name label, int sort, F act) {
    DebugOption& row = Add(member, label, sort);
    row.press = [act] { Call(act); };
    return NeedSubject<F>(row);
  }
  // Read only.
  template <class F>
  DebugOption& Shows(Name member, Name label, int sort, F get) {
    DebugOption& row = Add(member, label, sort);
    using Value = std::decay_t<decltype(Call(get))>;
    row.kind = DebugOption::Kind::ReadOut;
    row.read = [get] { return ToText(Call(get)); };
    if constexpr (std::is_arithmetic_v<Value>) row.Otherwise(ToText(Value()));
    return NeedSubject<F>(row);
  }
  // A toggle for a bool, a number box for an integer, a text box for all else.
  template <class F, class G>
  DebugOption& Edits(Name member, Name label, int sort, F get, G set) {
    using Value = std::decay_t<decltype(Call(get))>;
    using Kind = DebugOption::Kind;
    DebugOption& row = Shows(member, label, sort, get);
    row.kind = std::is_same_v<Value, bool> ? Kind::Toggle
               : std::is_integral_v<Value> ? Kind::Number
                                           : Kind::Text;
    row.write = [set](const std::string& text) {
      Value value{};
      if (!FromText(text, value)) return false;
      Call(set, value);
      return true;
    };
    return row;
  }
  // A variable that outlives the rows: a static, or a field of the page.
  template <class V>
  DebugOption& Edits(Name member, Name label, int sort, V* variable) {
    return Edits(
        member, label, sort, [variable] { return *variable; },
        [variable](const V& value) { *variable = value; });
  }
  template <class V, class Manager>
  DebugOption& Edits(Name member, Name label, int sort, V Manager::*field) {
    return Edits(member, label, sort, field,
                 [field](Manager& manager, const V& value) { manager.*field = value; });
  }

  // ---- rows that name something which a build may lack; they are left out then ----
  DebugOption& Opens(Name member, Name label, int sort, Name page);
  // Shows a DebugText in the HUD. Most go on with HidesPanel().
  DebugOption& Hud(Name member, Name label, int sort, Name title, Name source);
  // The main page's row of that name, under the present heading: for the games' home pages.
  DebugOption& AsOnMain(Name member, int sort);

  const std::deque<DebugOption>& all() const { return rows_; }

 private:
  DebugOption& Add(Name member, Name label, int sort);
  DebugOption& AddBack(Name category, Name label, std::function<void()> leave);

  template <class M, class Manager>
  static Manager* SubjectOf(M Manager::*);
  template <class R, class Manager, class... A>
  static Manager* SubjectOf(R (*)(Manager&, A...));
  template <class L, class R, class Manager, class... A>
  static Manager* FirstOf(R (L::*)(Manager&, A...) const);
  template <class L>
  static auto SubjectOf(L) -> decltype(FirstOf(&L::operator()));
  template <class F>
  using Subject = std::remove_cvref_t<decltype(*SubjectOf(std::declval<F>()))>;

  template <class Manager>
  static Manager* Living() {
    if constexpr (requires { Manager::Instance(); })
      return dynamic_cast<Manager*>(Manager::Instance());
    else if constexpr (requires { Manager::instance(); })
      return dynamic_cast<Manager*>(Manager::instance());
    else
      return Manager::Instance.get();
  }
  template <class F, class... Value>
  static decltype(auto) Call(const F& function, const Value&... value) {
    if constexpr (std::is_invocable_v<F, Value...>)
      return function(value...);
    else
      return std::invoke(function, *Living<Subject<F>>(), value...);
  }
  template <class F>
  static DebugOption& NeedSubject(DebugOption& row) {
    if constexpr (!std::is_invocable_v<F>)
      row.Needs(Living<Subject<F>>, Concat("There is no ", TypeName<Subject<F>>(), " now."));
    return row;
  }

  std::deque<DebugOption> rows_;
  std::string category_;
};

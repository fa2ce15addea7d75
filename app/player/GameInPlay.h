#pragma once
// A game in play, kept as it stands. Each game says what that is and under which key; when it is
// kept, comes back and is forgotten is the same for all:
//
//   kept        after each change, in one save with what the change has cost or won
//   comes back  after Back, home, a kill, days away, an event, and on another device
//   waits       while the player is in another language, which has a game of its own
//   forgotten   when it is over, or cannot be played on: damaged, or of a level that is done
//
// Help that is paid for in it has its key (Price::helpsIn) and is used up when it is over, won or
// lost. So who begins it anew ends it first.
//
//   static const GameInPlay board("zvt_level_status");
//
//   board.Keep(state.Write());
//   if (!board.Resume([this](const Json& state) { return Read(state); })) Begin();
//   board.End();

#include "app/due/Paid.h"
#include "engine/scene/World.h"

class GameInPlay {
 public:
  enum class In { kAnyLanguage, kOneLanguage };  // where it can be played on
  enum class Form { kPlain, kEnciphered };       // of the setting: that of Prefs, or of CKeystash

  explicit GameInPlay(std::string_view key, In in = In::kAnyLanguage, Form form = Form::kPlain)
      : key_(key), in_(in), form_(form) {}

  void Keep(std::string_view state) const {  // JSON
    form_ == Form::kPlain ? Prefs::SetString(Key(), state) : CKeystash::SetString(Key(), state);
  }
  bool Waits() const { return Prefs::HasKey(Key()); }
  Json Read() const {  // null: there is none, or a damaged one
    return form_ == Form::kPlain ? Prefs::GetJson(Key()) : CKeystash::GetJson(Key());
  }
  // What `read` makes of it: a game, or true. What it can make nothing of is forgotten.
  template <class Maker>
  auto Resume(Maker read) const {
    using Game = decltype(read(Json()));
    if (!Waits()) return Game();
    Game game = read(Read());
    if (!game) Prefs::DeleteKey(Key());  // what was paid in it is good for the next one
    return game;
  }
  void End() const { Prefs::DeleteKey(Key()), Paid(Key()).End(), ++ended; }
  static inline int& ended = PerWorld(0);  // how many, since the game began
  std::string Key() const { return in_ == In::kOneLanguage ? KeyInLanguage(key_) : key_; }

  // Where the player's language keeps what belongs to a game with words. That in which he began has
  // the key itself.
  static std::string KeyInLanguage(std::string_view key);

 private:
  std::string key_;
  In in_;
  Form form_;
};

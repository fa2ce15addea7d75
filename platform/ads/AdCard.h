#pragma once
// What the desktop shows for an ad: a card or a strip that praises another game of the family. A
// card counts down and ends by itself, unless it is closed before.

#include "engine/scene/Component.h"

#include <array>
#include <string_view>

class Shape;

struct AdCreative {
  std::string_view game, picture, colorTop, colorBottom;
  std::array<std::string_view, 4> slogans;  // English, Spanish, French, German

  std::string_view Slogan() const;          // in the language that the game is played in
  static const AdCreative& Nth(int count);  // they take turns; never the running game
};

class AdCard : public Component {
 public:
  Ref<Label> title, slogan;
  Ref<Image> picture;
  Ref<Shape> ground;
  Ref<Label> countdown;  // these two not on a strip
  Ref<Image> ring;

  Action clicked;
  Callback<void(bool toTheEnd)> ended;  // once

  void Fill(const AdCreative& creative);
  void CountDown(float seconds);
  void Click() { clicked(); }
  void Skip() { End(false); }

 private:
  Routine Count(float seconds);
  bool OnKey(const KeyPress& press);
  void End(bool toTheEnd);
};

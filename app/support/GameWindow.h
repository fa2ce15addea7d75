#pragma once
// How the game shows itself on a desktop, in the title bar and the task bar. Its icon is the
// template "Icons/AppIcon", of which a game may have its own.

class GameWindow {
 public:
  static void ShowNameAndIcon();  // once the game is chosen
};

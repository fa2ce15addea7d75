#pragma once
// Turns what the system says about the window into input, pause, focus and quit. Only Program asks.

union SDL_Event;

struct WindowState {
  bool quit = false;
  bool hidden = false;  // minimised, or the application is in the background
  bool focused = true;
};

class WindowEvents {
 public:
  // Everything that has come since the last call.
  static void Take(WindowState& state);
  // Waits for the next event, but not much longer than a tenth of a second.
  static void Wait();

  static void Handle(const SDL_Event& event, WindowState& state);
};

/*
 * Feeds handmade SDL events to the window's handler and checks what becomes of them. Presses, keys
 * and text reach Input and are read after a world frame; quitting, hiding and focus are kept in a
 * WindowState that the caller carries from event to event.
 */
#include "engine/play/WindowEvents.h"
#include "engine/scene/World.h"
#include "engine/ui/touch/Input.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace {

// The event starts zeroed, so fields a test does not set have a known value.
SDL_Event Of(Uint32 type) {
  SDL_Event event{};
  event.type = type;
  return event;
}

SDL_Event OfWindow(SDL_WindowEventID what) {
  SDL_Event event = Of(SDL_WINDOWEVENT);
  event.window.event = what;
  return event;
}

SDL_Event OfButton(Uint32 type, Uint8 button, Uint32 source = 0) {
  SDL_Event event = Of(type);
  event.button.button = button;
  event.button.which = source;
  event.button.x = 300;
  event.button.y = 200;
  return event;
}

}  // namespace

TEST(WindowEventsTest, BecomeInput) {
  World::Reset();
  WindowState state;
  // Input is read only after a frame has taken up the event. The result tells whether a press
  // began in that frame.
  const auto press = [&](const SDL_Event& event) {
    WindowEvents::Handle(event, state);
    World::Frame(1.0 / 60);
    return Input::pressed();
  };
  EXPECT_FALSE(press(OfButton(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT)));
  // The system repeats each touch as a mouse.
  EXPECT_FALSE(press(OfButton(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, SDL_TOUCH_MOUSEID)));
  EXPECT_TRUE(press(OfButton(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT)));
  // SDL counts y from the top, Input from the bottom: 1920 - 200 = 1720.
  EXPECT_EQ(Input::position(), (Vec2{300, 1720}));
  EXPECT_TRUE(Input::pointerDown());
  press(OfWindow(SDL_WINDOWEVENT_FOCUS_LOST));  // its release would go to another window
  EXPECT_FALSE(Input::pointerDown());
  EXPECT_TRUE(press(Of(SDL_FINGERDOWN)));

  SDL_Event key = Of(SDL_KEYDOWN);
  key.key.keysym.sym = SDLK_ESCAPE;
  press(key);
  EXPECT_TRUE(Input::KeyPressed("Back"));
  // With Alt held, Return is a command to the window and must not reach the game as a key.
  key.key.keysym = {.sym = SDLK_RETURN, .mod = KMOD_LALT};  // fills the screen
  press(key);
  EXPECT_FALSE(Input::KeyPressed("Return"));
  key.key.keysym.mod = KMOD_NONE;
  press(key);
  EXPECT_TRUE(Input::KeyPressed("Return"));
  SDL_Event text = Of(SDL_TEXTINPUT);
  SDL_strlcpy(text.text.text, "é", sizeof(text.text.text));
  press(text);
  EXPECT_EQ(Input::typed(), "é");
  World::Reset();
}

TEST(WindowEventsTest, TellWhetherAnybodyLooks) {
  struct Case {
    SDL_Event event;
    bool quit, hidden, focused;
  };
  // One state runs through all the cases, so their order matters. Restoring the window shows it
  // but leaves it unfocused until focus is gained, and going to the background hides it without
  // touching focus.
  WindowState state;
  for (const Case& c : {Case{OfWindow(SDL_WINDOWEVENT_FOCUS_LOST), false, false, false},
                        Case{OfWindow(SDL_WINDOWEVENT_MINIMIZED), false, true, false},
                        Case{OfWindow(SDL_WINDOWEVENT_RESTORED), false, false, false},
                        Case{OfWindow(SDL_WINDOWEVENT_FOCUS_GAINED), false, false, true},
                        Case{Of(SDL_APP_WILLENTERBACKGROUND), false, true, true},
                        Case{Of(SDL_APP_DIDENTERFOREGROUND), false, false, true},
                        Case{Of(SDL_QUIT), true, false, true}}) {
    WindowEvents::Handle(c.event, state);
    EXPECT_EQ(state.quit, c.quit);
    EXPECT_EQ(state.hidden, c.hidden);
    EXPECT_EQ(state.focused, c.focused);
  }
}

/*
 * Empties SDL's event queue and turns each event into input for the game, a change of the caller's
 * WindowState, or a switch to or from full screen. Take hands the events to Handle one by one, and
 * small helpers translate SDL's places, keys and wheel turns for Input::Feed. An event changes
 * only the flags it concerns, so the caller must keep one WindowState from call to call.
 */
#include "engine/play/WindowEvents.h"

#include "engine/draw/Renderer.h"
#include "engine/ui/touch/Input.h"

#include <SDL.h>

// Touches come as parts of the window.
static Vec2 PlaceOf(const SDL_TouchFingerEvent& touch) {
  // A touch at 0.5 in a window 800 wide lands at 400. Without a window the size stays 1 by 1, and
  // the fraction itself is passed on.
  int width = 1, height = 1;
  if (SDL_Window* window = SDL_GetWindowFromID(touch.windowID)) {
    SDL_GetWindowSize(window, &width, &height);
  }
  return {touch.x * float(width), touch.y * float(height)};
}

// SDL's finger ids have 64 bits; the low 24 fit an int and are never negative.
static void FeedTouch(RawInput::Kind kind, const SDL_TouchFingerEvent& touch) {
  // Systems number fingers as they like; all that counts is that they differ.
  Input::Feed({kind, static_cast<int>(touch.fingerId & 0xffffff), PlaceOf(touch)});
}

// SDL also makes mouse events out of touches; without the test one tap would be fed twice.
static void FeedMouse(RawInput::Kind kind, Uint32 source, int x, int y) {
  if (source == SDL_TOUCH_MOUSEID) return;  // a touch that was told already
  Input::Feed({kind, RawInput::kMouse, Vec2{float(x), float(y)}});
}

static void FeedWheel(const SDL_MouseWheelEvent& wheel) {
  // SDL marks a wheel whose values come reversed; the factor turns them back.
  const float turn = wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
  Input::Feed({RawInput::kWheel, RawInput::kMouse, Vec2{float(wheel.mouseX), float(wheel.mouseY)},
               Vec2{wheel.preciseX, wheel.preciseY} * turn});
}

// These belong to the window, not to the game.
static bool IsFullScreenKey(const SDL_Keysym& key) {
  return key.sym == SDLK_F11 || (key.sym == SDLK_RETURN && key.mod & KMOD_ALT);
}

// Only the key's name goes out here. The letters it types come separately, as SDL_TEXTINPUT.
static void FeedKey(const SDL_Keysym& key) {
  KeyPress press{.key = SDL_GetKeyName(key.sym)};
  press.command = key.mod & (KMOD_CTRL | KMOD_GUI);
  press.selecting = key.mod & KMOD_SHIFT;
  Input::Feed({.kind = RawInput::kKey, .key = press});
}

static void HandleWindow(Uint8 event, WindowState& state) {
  switch (event) {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
      state.hidden = true;
      break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN:
      state.hidden = false;
      break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      state.focused = true;
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      state.focused = false;
      // The release of a held button may go to another window from now on, so the input is told to
      // cancel.
      Input::Feed({.kind = RawInput::kCancel});
      break;
  }
}

void WindowEvents::Handle(const SDL_Event& event, WindowState& state) {
  switch (event.type) {
    case SDL_QUIT:
      state.quit = true;
      break;
    case SDL_APP_WILLENTERBACKGROUND:
      state.hidden = true;
      break;
    case SDL_APP_DIDENTERFOREGROUND:
      state.hidden = false;
      break;
    case SDL_WINDOWEVENT:
      HandleWindow(event.window.event, state);
      break;

    case SDL_FINGERDOWN:
      FeedTouch(RawInput::kDown, event.tfinger);
      break;
    case SDL_FINGERMOTION:
      FeedTouch(RawInput::kMove, event.tfinger);
      break;
    case SDL_FINGERUP:
      FeedTouch(RawInput::kUp, event.tfinger);
      break;
    case SDL_MOUSEMOTION:
      FeedMouse(RawInput::kMove, event.motion.which, event.motion.x, event.motion.y);
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      // Other buttons are dropped, but motion is fed whether a button is down or not.
      if (event.button.button != SDL_BUTTON_LEFT) break;
      FeedMouse(event.type == SDL_MOUSEBUTTONDOWN ? RawInput::kDown : RawInput::kUp,
                event.button.which, event.button.x, event.button.y);
      break;
    case SDL_MOUSEWHEEL:
      FeedWheel(event.wheel);
      break;
    case SDL_KEYDOWN:
      // Holding a full-screen key switches once, and its repeats are swallowed. Other keys pass
      // with their repeats.
      if (!IsFullScreenKey(event.key.keysym))
        FeedKey(event.key.keysym);
      else if (Renderer* const renderer = Renderer::current(); renderer && !event.key.repeat)
        renderer->SwitchFullScreen();
      break;
    case SDL_TEXTINPUT:
      Input::Feed({.kind = RawInput::kText, .key = {.text = event.text.text}});
      break;
  }
}

void WindowEvents::Take(WindowState& state) {
  SDL_Event event;
  while (SDL_PollEvent(&event)) Handle(event, state);
}

void WindowEvents::Wait() {
  // With no place to put it, the event stays in the queue for the next Take.
  SDL_WaitEventTimeout(nullptr, 100);
}

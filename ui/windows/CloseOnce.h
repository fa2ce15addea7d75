#pragma once
// For a window that leads on to something, which the second of two quick taps must not bring again:
//
//   if (CloseOnce(this)) game.GoOn();

class Component;

// Closes the window that `popup` stands on. False when it is on its way out already.
bool CloseOnce(const Component* popup);

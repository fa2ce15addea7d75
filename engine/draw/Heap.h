#pragma once
// How the program keeps the memory of its heap. A graphics driver without a card takes and frees
// megabytes in each frame, and textures come and go by the dozen. Memory that is used for the first
// time costs microseconds a page, which a frame has no time for.

class Heap {
 public:
  // Before anything is drawn: from here on the heap holds what is freed.
  static void Open();
  // Hands back to the system what lies idle. Any thread may do it.
  static void ReturnFreed();
  // Of the libraries' code and its own only what is still used comes back, as it is used. A graphics
  // driver without a card brings a whole compiler, which has little to do once all is warm, and the
  // other games have none.
  static void ForgetLibraries();
};

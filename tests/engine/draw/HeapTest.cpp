#include "engine/draw/Heap.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <string>
#include <sys/mman.h>
#include <unistd.h>

TEST(Heap, KeepsWhatWasWrittenIntoALibrary) {
  // As a debugger does it for a breakpoint; a constant text lies there just like code.
  char* const text = const_cast<char*>(SDL_GetPlatform());
  const std::string before = text;
  const size_t page = getpagesize();
  void* const start = reinterpret_cast<void*>(reinterpret_cast<uintptr_t>(text) / page * page);
  ASSERT_EQ(mprotect(start, page, PROT_READ | PROT_WRITE), 0);
  *text = '!';
  Heap::ForgetLibraries();
  EXPECT_EQ(SDL_GetPlatform(), "!" + before.substr(1));
  *text = before[0];
  mprotect(start, page, PROT_READ);
}

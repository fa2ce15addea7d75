/*
 * Gathers the machine's facts from the Linux processor list, from SDL and, through SDL, from
 * OpenGL. A text that cannot be had comes back empty instead of as an error.
 */
#include "platform/Hardware.h"

#include "engine/data/Files.h"
#include "engine/data/Text.h"

#include <SDL2/SDL_cpuinfo.h>
#include <SDL2/SDL_video.h>

std::string Hardware::ProcessorType() {
  for (const std::string& line : Split(Files::Read("/proc/cpuinfo").value_or(""), "\n")) {
    // The list repeats this line for each core, and the first is enough. A file that cannot be
    // read counts as empty and ends in the empty text below.
    if (line.starts_with("model name")) return Trim(line.substr(line.find(':') + 1));
  }
  return {};
}

int Hardware::ProcessorCount() {
  return SDL_GetCPUCount();
}

int Hardware::SystemMemory() {
  return SDL_GetSystemRAM();
}

int Hardware::GraphicsMemory() {
  return 0;
}

// OpenGL answers only to those who draw with it at this moment.
static std::string AskOpenGL(unsigned what) {
  if (!SDL_GL_GetCurrentContext()) return {};
  using GetString = const unsigned char* (*)(unsigned);
  const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
  const unsigned char* text = getString ? getString(what) : nullptr;
  // A null must not reach std::string, which cannot be built from one.
  return text ? reinterpret_cast<const char*>(text) : "";
}

std::string Hardware::GraphicsName() {
  constexpr unsigned kRenderer = 0x1F01;  // GL_RENDERER
  return AskOpenGL(kRenderer);
}

std::string Hardware::GraphicsVendor() {
  constexpr unsigned kVendor = 0x1F00;  // GL_VENDOR
  return AskOpenGL(kVendor);
}

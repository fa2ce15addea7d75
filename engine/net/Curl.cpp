/*
 * Fills one table of libcurl functions on the first call of `curl()` and ends the process with
 * code 127 when the library or a name is missing.
 */
#include "engine/net/Curl.h"

#include <cstdio>
#include <cstdlib>
#include <dlfcn.h>

const Curl& curl() {
  static const Curl loaded = [] {
    const Curl functions;
    functions.global_init(CURL_GLOBAL_DEFAULT);
    return functions;
  }();
  return loaded;
}

void* Curl::Find(const char* function) {
  static void* const library = dlopen("libcurl.so.4", RTLD_LAZY);
  void* const found = library ? dlsym(library, function) : nullptr;
  if (found) return found;
  std::fprintf(stderr, "%s\n", dlerror());
  std::_Exit(127);  // as when a linked library is missing
}

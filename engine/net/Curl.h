#pragma once
// The functions of libcurl, loaded by the first thread that asks for one. Were the library linked,
// the game would begin only after thirty more that it needs, and the graphics driver would search
// them all for each of its own names.

#include <curl/curl.h>

struct Curl {
#define CURL_FUNCTION(name) \
  decltype(&::curl_##name) name = reinterpret_cast<decltype(name)>(Find("curl_" #name))
  CURL_FUNCTION(global_init);
  CURL_FUNCTION(easy_init);
  CURL_FUNCTION(easy_cleanup);
  CURL_FUNCTION(easy_setopt);
  CURL_FUNCTION(easy_getinfo);
  CURL_FUNCTION(easy_strerror);
  CURL_FUNCTION(multi_init);
  CURL_FUNCTION(multi_cleanup);
  CURL_FUNCTION(multi_setopt);
  CURL_FUNCTION(multi_add_handle);
  CURL_FUNCTION(multi_remove_handle);
  CURL_FUNCTION(multi_perform);
  CURL_FUNCTION(multi_poll);
  CURL_FUNCTION(multi_wakeup);
  CURL_FUNCTION(multi_info_read);
  CURL_FUNCTION(share_init);
  CURL_FUNCTION(share_cleanup);
  CURL_FUNCTION(share_setopt);
  CURL_FUNCTION(slist_append);
  CURL_FUNCTION(slist_free_all);
#undef CURL_FUNCTION

 private:
  static void* Find(const char* function);
};

const Curl& curl();

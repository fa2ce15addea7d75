#pragma once
// The parts of a link. Read the standard way, scheme and host come in small letters; our own links
// carry their payload in the place of the host, and are read the custom way, which keeps them.

#include <optional>
#include <string>
#include <string_view>

class DeeplinkUri {
 public:
  // `useParser`: the custom way at once. Else only for a text that is no standard address.
  explicit DeeplinkUri(std::string_view uri, bool useParser = false);

  const std::string& Scheme() const { return parts().scheme; }
  const std::string& Host() const { return parts().host; }
  const std::string& Query() const { return parts().query; }  // with its "?"
  const std::string& AbsolutePath() const { return parts().absolutePath; }

 private:
  struct Parts {
    std::string scheme, host, query, absolutePath;
  };
  static std::optional<Parts> ParseNormal(std::string_view uri);
  void ParseDeeplink(std::string_view uri);
  void SaveAndExtractQuery(std::string& piece);
  const Parts& parts() const { return normalUri ? *normalUri : custom_; }

  std::optional<Parts> normalUri;
  Parts custom_;
};

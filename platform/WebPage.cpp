#include "platform/WebPage.h"

#include "platform/TrackingFile.h"

void WebPage::Call(std::string_view function, const std::vector<std::string>& arguments) {
  Json list = Json::EmptyArray();
  for (const std::string& argument : arguments) list.Add(argument);
  TrackingFile::Add("web page", Json().Set("call", function).Set("arguments", list));
}

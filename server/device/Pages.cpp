// The pages that a game opens in the browser: terms, privacy, help. Their words stand in
// pages.json, in every language: a title, then paragraphs. What is asked about the game itself
// stands in its questions.json. Who names a language gets only that.
#include "server/Route.h"

namespace {

std::string Html(std::string text) {
  for (const auto& [sign, entity] : {std::pair("&", "&amp;"), {"<", "&lt;"}, {">", "&gt;"}})
    text = Replace(text, sign, entity);
  return text;
}

constexpr std::string_view kStyle =
    "body{max-width:36em;margin:2em auto;padding:0 1em;font:18px/1.5 Quicksand,sans-serif;"
    "color:#17335c;background:#eef4f6}section{margin:1em 0;padding:.5em 2em 1em;"
    "border-radius:1.5em;background:#fff}a{margin-right:1em;color:#6650d0}";

const Route kPage("GET", "/pages/*", [](ServerCall& call) {
  const Json page = call.Settings("pages")[call.names[0]];
  if (!page.IsObject()) return call.Refuse(404);
  const std::string wanted = call.query["language"].Text();
  const bool one = page.Has(wanted);
  const Json questions = call.names[0] == "help" ? call.Settings("questions") : Json();
  std::string links, sections;
  for (const auto& [language, texts] : page.Members()) {
    if (one && language != wanted) continue;
    const std::string title = Html(texts.begin() == texts.end() ? "" : texts.begin()->Text());
    if (!one) links += Format("<a href=\"#{0}\">{1}</a>", language, title);
    sections += Format("<section id=\"{0}\" lang=\"{0}\"><h1>{1}</h1>\n", language, title);
    for (const Json& question : questions[language])
      sections += Concat("<p>", Html(question.Text()), "</p>\n");
    for (size_t i = 1; i < texts.size(); ++i)
      sections += Concat("<p>", Html(texts[i].Text()), "</p>\n");
    sections += "</section>\n";
  }
  call.contentType = "text/html; charset=utf-8";
  return Json(Concat("<!doctype html>\n<meta charset=\"utf-8\"><title>", Html(call.game),
                     "</title><style>", kStyle, "</style>\n<nav>", links, "</nav>\n", sections));
});

}  // namespace

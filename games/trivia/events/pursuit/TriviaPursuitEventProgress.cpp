#include "games/trivia/events/pursuit/TriviaPursuitEventProgress.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "games/trivia/events/pursuit/QZRTriviaPursuitEventHandler.h"

using This = TriviaPursuitEventProgress;
using Category = TriviaPursuitCategory;

float Category::GetProgress() const {
  return static_cast<float>(Progress) / QZRTriviaPursuitEventHandler::EventEcon().requirement;
}

std::string Category::GetProgressText() const {
  return Format("{0}/{1}", Progress, QZRTriviaPursuitEventHandler::EventEcon().requirement);
}

This::TriviaPursuitEventProgress() : NextTPLevel(App::Player()->level()) {}

// The list is JSON text, and so is each category in it.
static Json Inner(const Json& text) {
  return Json::Parse(text.Text()).value_or(Json());
}

void This::LoadFromJSON() {
  const Json stored = ReadKey(PREF_EVENT_PROG());
  ReadShared(stored);
  Read(stored, KEY_NEXT_TP_LEVEL, NextTPLevel);
  if (!stored.Has(KEY_SELECTED_CATEGORIES)) return;
  SelectedCategories.clear();
  for (const Json& text : Inner(stored[KEY_SELECTED_CATEGORIES])) {
    const Json one = Inner(text);
    SelectedCategories.push_back(
        {one[Category::KEY_CATEGORY].Text(), one[Category::KEY_PROGRESS].Int()});
  }
}

void This::SaveToJSON() {
  Json list;
  for (const Category& one : SelectedCategories)
    list.Add(Json()
                 .Set(Category::KEY_CATEGORY, one.CategoryName)
                 .Set(Category::KEY_PROGRESS, one.Progress)
                 .Write());
  WriteKey(PREF_EVENT_PROG(), Stamps()
                                  .Set(KEY_EVENT_SHOWN, IsEventShown)
                                  .Set(KEY_NEXT_TP_LEVEL, NextTPLevel)
                                  .Set(KEY_SELECTED_CATEGORIES, list.Write()));
}

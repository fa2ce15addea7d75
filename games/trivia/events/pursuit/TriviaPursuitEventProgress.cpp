#include "games/trivia/events/pursuit/TriviaPursuitEventProgress.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "games/trivia/events/pursuit/QZRTriviaPursuitEventHandler.h"

float TriviaPursuitCategory::GetProgress() const {
  return static_cast<float>(Progress) / QZRTriviaPursuitEventHandler::EventEcon().requirement;
}

std::string TriviaPursuitCategory::GetProgressText() const {
  return Format("{0}/{1}", Progress, QZRTriviaPursuitEventHandler::EventEcon().requirement);
}

TriviaPursuitEventProgress::TriviaPursuitEventProgress() : NextTPLevel(App::Player()->level()) {}

// The list is JSON text, and so is each category in it.
static Json Inner(const Json& text) {
  return Json::Parse(text.Text()).value_or(Json());
}

void TriviaPursuitEventProgress::LoadFromJSON() {
  const Json stored = ReadKey(PREF_EVENT_PROG());
  ReadShared(stored);
  Read(stored, KEY_NEXT_TP_LEVEL, NextTPLevel);
  if (!stored.Has(KEY_SELECTED_CATEGORIES)) return;
  SelectedCategories.clear();
  for (const Json& text : Inner(stored[KEY_SELECTED_CATEGORIES])) {
    const Json one = Inner(text);
    SelectedCategories.push_back({one[TriviaPursuitCategory::KEY_CATEGORY].Text(),
                                  one[TriviaPursuitCategory::KEY_PROGRESS].Int()});
  }
}

void TriviaPursuitEventProgress::SaveToJSON() {
  Json list;
  for (const TriviaPursuitCategory& one : SelectedCategories)
    list.Add(Json()
                 .Set(TriviaPursuitCategory::KEY_CATEGORY, one.CategoryName)
                 .Set(TriviaPursuitCategory::KEY_PROGRESS, one.Progress)
                 .Write());
  WriteKey(PREF_EVENT_PROG(), Stamps()
                                  .Set(KEY_EVENT_SHOWN, IsEventShown)
                                  .Set(KEY_NEXT_TP_LEVEL, NextTPLevel)
                                  .Set(KEY_SELECTED_CATEGORIES, list.Write()));
}

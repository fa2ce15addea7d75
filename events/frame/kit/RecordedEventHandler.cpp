/*
 * Keeps an event's state as one JSON record per type, marked with the run's id. OpenRecord makes a
 * new record when the id differs, then loads it.
 */
#include "events/frame/kit/RecordedEventHandler.h"

#include "app/player/CKeystash.h"
#include "engine/scene/Type.h"

DESCRIBE(RecordedEventHandler, WGEventHandler) {}

Json RecordedEventHandler::ReadRecord(std::string_view type) {
  const Json record = CKeystash::GetJson(type);
  return record.IsObject() ? record : Json();
}

void RecordedEventHandler::WriteRecord(std::string_view type, const Json& record) {
  CKeystash::SetJson(type, record);
}

bool RecordedEventHandler::CheckNeedsNewData() const {
  return ReadRecord(EventType())["id"].Text() != ToText(myEvent->id);
}

void RecordedEventHandler::OpenRecord() {
  if (CheckNeedsNewData()) {
    // Starts from an empty object, so nothing of the run before carries over.
    myEventData = Json().Set("id", myEvent->id);
    GenerateNewData();
    WriteRecord(EventType(), myEventData);
  }
  // Read back even when just written, so new and old records load by the same path.
  myEventData = ReadRecord(EventType());
  LoadPersistantData();
}

void RecordedEventHandler::SaveData() {
  StoreFields();
  WriteRecord(EventType(), myEventData);
}

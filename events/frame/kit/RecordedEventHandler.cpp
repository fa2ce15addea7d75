#include "events/frame/kit/RecordedEventHandler.h"

#include "app/player/CKeystash.h"
#include "engine/scene/Type.h"

using This = RecordedEventHandler;
static const auto described = Describe<This, WGEventHandler>("RecordedEventHandler");

Json This::ReadRecord(std::string_view type) {
  const Json record = Json::Parse(CKeystash::GetString(type)).value_or(Json());
  return record.IsObject() ? record : Json();
}

void This::WriteRecord(std::string_view type, const Json& record) {
  CKeystash::SetString(type, record.Write());
  CKeystash::Save();
}

bool This::CheckNeedsNewData() const {
  return ReadRecord(EventType())["id"].Text() != ToText(myEvent->id);
}

void This::OpenRecord() {
  if (CheckNeedsNewData()) {
    myEventData = Json().Set("id", myEvent->id);
    GenerateNewData();
    WriteRecord(EventType(), myEventData);
  }
  myEventData = ReadRecord(EventType());
  LoadPersistantData();
}

void This::SaveData() {
  StoreFields();
  WriteRecord(EventType(), myEventData);
}

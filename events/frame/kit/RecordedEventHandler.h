#pragma once
// A handler that keeps one enciphered JSON object under the name of its type, for as long as the
// run has the same id. Members that it does not know stay as they are.

#include "events/frame/WGEventHandler.h"

class RecordedEventHandler : public WGEventHandler {
 public:
  static Json ReadRecord(std::string_view type);  // null when there is none, or a damaged one
  static void WriteRecord(std::string_view type, const Json& record);

  const EventRecord& getEvent() const { return myEvent; }  // Nothing calls this yet.
  bool CheckNeedsNewData() const;
  void SaveData();

 protected:
  void OpenRecord();  // that of this run; a new one if need be

  virtual void GenerateNewData() = 0;  // adds to myEventData, which holds the id
  virtual void LoadPersistantData() = 0;
  virtual void StoreFields() = 0;  // into myEventData

  Json myEventData;
};

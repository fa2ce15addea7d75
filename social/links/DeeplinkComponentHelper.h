#pragma once
// The queue of links, and the reading of the one whose turn it is. Anybody can write a link, so
// this also takes out what a link may not do; only our own notifications are believed as they
// stand.

#include "social/links/DeeplinkAction.h"
#include "social/links/DeeplinkFields.h"

#include <deque>

class DeeplinkComponentHelper : public DeeplinkKeys {
 public:
  // One that waits already, by its identifier or else by its payload, is dropped.
  void EnqueueAction(DeeplinkAction action, DeeplinkSource source);
  // Whether a new link has been read. None is while the one before is not consumed.
  bool DequeueAction();
  void DeserializeJson(std::string_view serializedJson, std::string_view source,
                       std::string_view encodedJson);

  bool Consumed() const { return consumed; }  // Nothing calls this yet.
  void SetConsumed(bool value);
  void Cleanup();  // forgets a link that is consumed

  static void CacheTrackingData(const Json& dataJson, std::string_view source,
                                std::string_view base64EncodedJson);
  static void TrackDeeplinkParsed();  // once

  // ---- the link whose turn it is ----
  DeeplinkFields fields;
  bool FromNotification() const { return fromNotification_; }  // one of our own
  bool IsValidJSON() const { return json.IsObject(); }
  bool HasOneTimeKey();  // that was claimed before; a new one is claimed by asking
  bool HasExpired() const;
  bool HasKey(std::string_view key) const { return HasKey(key, json); }
  static bool HasKey(std::string_view key, const Json& dict);     // with a value that is not empty
  std::string GiftVersion() const { return json[KGift].Text(); }  // Nothing calls this yet.

  // As people write them: " (1,200) ", "$5", "1e3". The point is always the decimal mark.
  static std::optional<Decimal> ParseNumber(std::string_view text);
  static std::optional<int> ParseInt(std::string_view text);

 private:
  void ReadFields();
  void ReadRewards();
  void RemoveWhatLinksMayNot();
  bool Read(std::string_view key, std::string& field) const;
  bool Read(std::string_view key, int& field) const;

  std::deque<DeeplinkAction> actionDictionary;  // the first is current once it is Processing
  Json json;
  bool consumed = false, fromNotification_ = false;
};

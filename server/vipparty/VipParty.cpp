// Who is a VIP of a party. A device that has not heard of the purchase yet cannot take that away.
#include "server/events/LiveEvents.h"

namespace {

void UploadVipParty(ServerCall&, const EventRun&, const Json& sent, Json& progress) {
  if (sent["isVIP"].Bool()) progress.Set("isVIP", true);
}

// Nothing is said of the others: the answer may be older than their purchase.
void DescribeVipParty(ServerCall&, const EventRun&, Json& data) {
  if (data["progress"]["isVIP"].Bool()) data.Set("status", Json().Set("isVIP", true));
}

const LiveEvents::Rules kVipPartyRules("VipParty",
                                       {.upload = UploadVipParty, .describe = DescribeVipParty});

}  // namespace

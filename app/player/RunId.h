#pragma once
// Which run of an event something belongs to, as the server tells them apart. Its length and its
// data may change; the run stays the same.

struct RunId {
  int id = 0;               // each run has its own
  int serverTimestamp = 0;  // another one: the event has begun anew
};

#pragma once
// Requests that count: they cost the player something, or tell something. Such a one names itself
// by "order_id", and comes again under that when its answer got lost: it is done once, or refused
// for good, and each time gets the answer of then.

#include "server/Route.h"

class SettledOrders {
 public:
  static Json Settle(ServerCall& call, Route::WithRecords answer);
};

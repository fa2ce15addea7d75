#pragma once
// What every page of live events begins with: Back, the event in focus, the report of all that run,
// and levels that are only pretended.

class DebugRows;

void ListEventRows(DebugRows& rows);

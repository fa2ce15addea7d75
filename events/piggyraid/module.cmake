uses(events/board social/identity)

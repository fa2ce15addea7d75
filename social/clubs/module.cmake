uses(events/frame features/awards social/identity)

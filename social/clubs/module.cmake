uses(events/frame social/identity)

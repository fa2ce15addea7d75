uses(events/frame)

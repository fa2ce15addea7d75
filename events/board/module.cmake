uses(events/frame words)

uses(engine/play)

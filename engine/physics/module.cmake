uses(engine/scene)
libraries(box2d::box2d)

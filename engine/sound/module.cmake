uses(engine/scene)
libraries(PkgConfig::SDL)

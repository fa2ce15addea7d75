uses(engine/data)
libraries(PkgConfig::SDL)

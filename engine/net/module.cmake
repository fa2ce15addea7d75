uses(engine/data)
libraries(PkgConfig::CURL)

uses(engine/data)
libraries(PkgConfig::PUGIXML)

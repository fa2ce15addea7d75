uses(engine/data)
libraries(PkgConfig::ZLIB)

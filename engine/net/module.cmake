uses(engine/data)
libraries(PkgConfig::CURL PkgConfig::ZLIB)

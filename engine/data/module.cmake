libraries(PkgConfig::CRYPTO PkgConfig::UTF8PROC PkgConfig::SQLITE)

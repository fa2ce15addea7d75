uses(engine/scene engine/draw)
libraries(PkgConfig::SDL)

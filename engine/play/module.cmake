uses(engine/ui engine/sound engine/physics engine/net)
libraries(PkgConfig::SDL)

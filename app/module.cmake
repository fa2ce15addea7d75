uses(common net platform)

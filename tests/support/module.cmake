uses(app)

uses(app device economy)

uses(ui economy)

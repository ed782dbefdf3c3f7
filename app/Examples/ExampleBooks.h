#pragma once

#include <QVariantMap>

// What the example lists show: maps with "title", "author", "kind", "price" and "summary", ordered by kind.
QList<QVariantMap> exampleBooks();

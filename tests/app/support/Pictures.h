#pragma once

#include <QStringList>

// Where the pictures of the tests and of the tour go.
namespace Pictures {
QString stopOf(const QString& test); // empty for a test that is no stop of the tour

QString fileInTour(const QString& stop, const QString& state);
void removeThoseOfStop(const QString& stop);
bool drawContactSheets(const QString& area, const QStringList& tests);
}

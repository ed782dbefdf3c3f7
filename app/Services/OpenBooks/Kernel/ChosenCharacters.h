#pragma once

#include <QString>

// As books show it: in traditional characters while those are chosen.
QString inChosenCharacters(const QString& text);

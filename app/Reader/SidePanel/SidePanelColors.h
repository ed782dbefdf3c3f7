#pragma once

#include <QColor>

// What the pages of the side panel share, by day and by night.
namespace SidePanelColors {
inline QColor title(bool nightMode) { return nightMode ? Qt::white : Qt::black; }
inline QColor quiet(bool nightMode) { return nightMode ? QColor(Qt::white) : QColor(105, 104, 100); }
inline QColor separator(bool nightMode) { return nightMode ? QColor(121, 121, 121) : QColor(229, 228, 226); }
}

#pragma once

#include <QColor>

// What the reader's two bars share, by day and by night.
namespace ReaderBarLook {

inline const QColor background(36, 36, 36);
inline const QColor edge(255, 255, 255, 28); // parts a bar from a dark page

}

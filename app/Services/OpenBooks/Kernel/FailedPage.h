#pragma once

#include <QImage>

// Says on an empty page that it, or its chapter, can't be shown.
void drawFailureNotice(QImage& page, const QColor& textColor, const QString& what = "本章");

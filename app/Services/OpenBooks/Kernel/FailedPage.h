#pragma once

#include <QImage>

// Says on an empty page that its chapter can't be shown.
void drawFailureNotice(QImage& page, const QColor& textColor);

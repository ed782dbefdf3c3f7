#pragma once

#include <QImage>

// Says on an empty page that it, or its chapter, can't be shown, and why.
void drawFailureNotice(QImage& page, const QColor& textColor, const QString& what = "本章",
                       const QString& why = "文件可能已损坏或过于复杂");

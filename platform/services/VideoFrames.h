#pragma once

#include <QImage>

namespace VideoFrames {
// The first picture of a local video, turned as it is to be shown; null when there is none.
QImage firstFrame(const QString& path);
}

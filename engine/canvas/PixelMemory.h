#pragma once

#include <QImage>

namespace engine {

// An image of 32 bits a pixel, all of which are about to be written. A large one gets its memory from the
// system in one piece: page by page, at the first touch, that takes longer than drawing.
QImage makeImageToFill(QSize size, QImage::Format format);

}

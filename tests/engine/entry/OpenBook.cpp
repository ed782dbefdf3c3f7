/*
 * Encodes a picture of one colour as PNG in memory, ready to be put into a book.
 */
#include "tests/engine/entry/OpenBook.h"

#include <QBuffer>

namespace engine::test {

std::string OpenBook::picture(int width, int height, QRgb colour) {
    QImage pixels(width, height, QImage::Format_RGB32);
    pixels.fill(colour);
    QBuffer file;
    pixels.save(&file, "PNG");
    return file.data().toStdString();
}

}

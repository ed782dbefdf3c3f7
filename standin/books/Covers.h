#pragma once

#include "standin/core/Row.h"

#include <QImage>

namespace standin {
// The cover of a row of `books`, in the design, palette and motifs that "books/covers.json" has for its work.
// It is seven wide and ten high; in a size of another shape it lies on white.
QImage drawCover(const Row& book, QSize size);
}

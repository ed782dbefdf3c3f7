#pragma once

#include "platform/ui/UIImage.h"

// A cloth cover with a book's title and a small line below it, for books without a picture. The title decides
// the colour, so that a book always looks the same.
UIImage titleCover(const QString& title, const QString& footnote);

#pragma once

#include "tests/standin/server/HTTPServer.h"

// A drawn cover for ".../<book>_cover_<size>_epub.jpg": every book has its colour, and its title when
// "books/titles.json" knows one.
bool isCover(const QString& path);
ServerAnswer drawnCover(const QString& path);

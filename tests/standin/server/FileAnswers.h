#pragma once

#include "tests/standin/server/HTTPServer.h"

// A file as a web server gives it: whole, or the range that was asked for. 404 when there is none.
ServerAnswer answerWithFile(const QString& path, const ServerRequest& request);

// The file that a download action asks for, below the folder of the books: <book>.epub or <book>.zip for a
// whole book, <book>/<chapter>.html or .zip for a chapter. A book without a file is the sample. Empty when
// there is none.
QString bookFile(const QString& folder, const ServerRequest& request);

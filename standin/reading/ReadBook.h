#pragma once

#include "standin/core/Call.h"

namespace standin {
// The id in `books` of the book that a reader names; that may be the one which comes with the application.
qint64 readBookId(const Call& call, const QString& parameter);
}

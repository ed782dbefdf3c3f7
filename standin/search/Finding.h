#pragma once

#include "standin/core/Call.h"

namespace standin {
// The word as the queries compare it: `instr(lower(column), ?1)`.
inline QString soughtWord(const Call& call) { return call.text("keyword", "").trimmed().toLower(); }

// From "start" to before "end".
inline Rows askedPart(const Call& call, const Rows& found) {
    constexpr qint64 farthest = 100'000;
    const qint64 start = call.numberIn("start", 0, farthest);
    return found.mid(start, call.numberIn("end", start, farthest) - start);
}
}

/*
 * Marks a stretch by its start and length, with end() just outside: location 3 and length 2
 * contain 3 and 4, not 5.
 */
#pragma once

#include <QtGlobal>

// A stretch of text in UTF-16 units.
struct NSRange {
    static constexpr qsizetype NotFound = -1;

    qsizetype location = 0;
    qsizetype length = 0;

    qsizetype end() const { return location + length; }
    bool contains(qsizetype index) const { return index >= location && index < end(); }
    // An empty range still counts as true.
    explicit operator bool() const { return location != NotFound; }

    friend bool operator==(const NSRange&, const NSRange&) = default;
};

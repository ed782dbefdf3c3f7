#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"

// A stretch of a chapter, by its first and its last element, and its text as the page shows it.
struct Passage {
    Ref<ZQOutline> chapter;
    qint64 startIndex = 0;
    qint64 endIndex = 0;
    QString text;
    QString chapterName; // of the entry in the contents

    bool isEmpty() const { return !chapter || text.trimmed().isEmpty(); }
};

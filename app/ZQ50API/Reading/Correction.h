#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// An error that a reader has found in a book.
struct Correction {
    QString mediaId;
    qint64 chapterId = 0;
    QString chapterName;
    qint64 startIndex = 0; // elements of the chapter
    qint64 endIndex = 0;
    QString content;        // the passage
    QString correctContent; // what is wrong with it
};

namespace ZQ50API {
AsyncTask<Ref<ZQ50Request>> correct(const Correction& correction);
}

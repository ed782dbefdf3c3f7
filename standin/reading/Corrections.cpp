/*
 * Stores what readers report as errors in a book's text, one row per report, with the passage, its
 * place and the wording proposed instead.
 */
#include "standin/Topic.h"

namespace standin {
STANDIN_TABLE(corrections, "id INTEGER PRIMARY KEY, userId INTEGER, bookId TEXT, chapterId INTEGER, "
                           "chapterName TEXT, startIndex INTEGER, endIndex INTEGER, content TEXT, "
                           "correctContent TEXT, created INTEGER")

STANDIN_ACTION(correct) {
    // The book isn't looked up: `bookId` is TEXT and holds mediaId as it was sent.
    world.insert("corrections", {{"userId", call.viewer()},
                                 {"bookId", call.text("mediaId")},
                                 {"chapterId", call.number("chapterId")},
                                 {"chapterName", call.text("chapterName")},
                                 {"startIndex", call.number("startIndex")},
                                 {"endIndex", call.number("endIndex")},
                                 {"content", call.text("content")},
                                 {"correctContent", call.text("correctContent")}});
    return {};
}
}

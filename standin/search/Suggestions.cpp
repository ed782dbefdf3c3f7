/*
 * Answers search suggestions: a query picked by the request's type yields pairs of a word and its
 * weight, which are filtered by the sought word, summed per spelling and cut to ten.
 */
#include "standin/Topic.h"
#include "standin/search/Finding.h"

namespace standin {
namespace {
// A query for (sug, freq), by the request's "type".
QString wordsOfType(qint64 type) {
    const auto ofBooks = [](const QString& which) {
        return QString("SELECT title AS sug, sales AS freq FROM books WHERE %1 "
                       "UNION ALL SELECT author, sales FROM books WHERE %1 "
                       "UNION ALL SELECT category, sales FROM books WHERE %1")
            .arg(which);
    };
    switch (type) {
    case 2:
        return "SELECT title AS sug, 1 AS freq FROM channels";
    case 3:
        return "SELECT title AS sug, 1 AS freq FROM articles";
    case 5:
        return ofBooks("mediaType = 3");
    default:
        return ofBooks("mediaType != 3");
    }
}
}

STANDIN_ACTION(searchSug) {
    // The comparison gives 0 when a suggestion starts with the sought word and 1 when the word
    // comes later, so for "red" the title "Red Sea" precedes "The Red Sea" however well that one
    // sells.
    const Rows words = world.rows("SELECT sug, sum(freq) AS freq FROM (" + wordsOfType(call.number("type")) +
                                      ") WHERE instr(lower(sug), ?1) GROUP BY sug "
                                      "ORDER BY instr(lower(sug), ?1) > 1, freq DESC, sug LIMIT 10",
                                  {soughtWord(call)});
    return {{"sugs", call.list(words)}};
}
}

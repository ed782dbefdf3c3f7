#include "standin/web/Markup.h"

namespace standin {
// Plays the search engines of the web, which know nothing but the seller's books.
STANDIN_PATH(webSearch, "/websearch/") {
    const QString words = call.text(call.rest == "s" ? "wd" : "q", "");
    const Rows books = world.rows("SELECT * FROM books WHERE mediaType != 3 AND "
                                  "instr(title || author || descs || recommandWords, ?) LIMIT 10",
                                  {words});
    return markup::page(words + " - 搜索", markup::section("“" + words + "”的搜索结果",
                                                           books.isEmpty() ? "<p>没有找到相关的网页。</p>"
                                                                           : markup::listing(books)));
}
}

/*
 * Serves the recommendations, click count and related books of a book's page, and gives away free
 * books. Recommending words are kept by work, so that asking for any edition finds the same ones,
 * and each is tied to an article about the work when it is sent. Lists are read whole and then cut
 * to the range asked for, so that the total beside them counts all rows.
 */
#include "standin/Topic.h"
#include "standin/articles/Articles.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/users/Users.h"

// What a book's page asks for beside the book.
namespace standin {
// `work` is that of `books`, so all editions share the words.
STANDIN_TABLE(recommendWords, "id INTEGER PRIMARY KEY, work TEXT, userId INTEGER, content TEXT")

namespace {
constexpr int alsoViewed = 2; // the other "position" is that of the books one may like

// They are the summary of an article about the book.
Row articleOfWords(World& world, const Row& words) {
    // The commas around both sides make whole ids match: 12 is found in "5,12" but not in "5,112".
    const Rows articles =
        world.rows("SELECT * FROM articles WHERE EXISTS (SELECT 1 FROM books WHERE work = ? AND "
                   "',' || articles.books || ',' LIKE '%,' || books.id || ',%') ORDER BY id",
                   {words.text("work")});
    // The id of the words spreads them over the articles: with 3 articles, words 7 take the one at
    // index 1. Without articles the divisor becomes 1 and the result is an empty row.
    return articles.value(words.number("id") % std::max<qsizetype>(articles.size(), 1));
}

QJsonObject recommendWordsJson(Call& call, const Row& words) {
    const Row article = articleOfWords(call.world, words);
    return {{"channelId", article.flag("channelId") ? article.text("channelId") : ""},
            {"content", words["content"]},
            {"digestIcon", ""},
            {"digestId", article.text("id")},
            {"digestType", targetOfArticle(article.number("type"), article.number("id")).source},
            {"userBaseInfo", userJson(call.world, words.number("userId"))}};
}

// From "start" to one before "end".
Rows rangeOf(Call& call, const Rows& rows) {
    const qint64 start = call.numberIn("start", 0, 100'000);
    // As "end" is bounded below by "start", the length cannot be negative. From 10 to 20 gives ten
    // rows, and a start past the last row gives none.
    return rows.mid(start, call.numberIn("end", start, 100'000) - start);
}
}

STANDIN_SEED(recommendWords, books, users) {
    // The words name a book by title, and its work is what gets stored; a title that no book has
    // is a fault.
    for (const QJsonValue words : topicJson("books/recommendations.json").toArray())
        world.insert("recommendWords",
                     {{"work", world.get("books", bookTitled(world, words["book"].toString())).text("work")},
                      {"userId", words["user"].toInteger()},
                      {"content", words["words"].toString()}});
}

STANDIN_ACTION(getMediaRecmdWords) {
    const Row book = call.row("books", call.has("mediaId") ? "mediaId" : "productId");
    const Rows words =
        world.rows("SELECT * FROM recommendWords WHERE work = ? ORDER BY id", {book.text("work")});
    call.beside["editorRecommend"] = book["recommandWords"];
    return {{"result", call.list(rangeOf(call, words), recommendWordsJson)}, {"total", words.size()}};
}

STANDIN_ACTION(getMediaExpand) { return {{"clickCnt", call.row("books", "mediaId")["clickCnt"]}}; }

STANDIN_ACTION(recommendBase) {
    Rows books;
    if (call.number("position") == alsoViewed) {
        const Row book = call.row("books", "mediaId");
        // Leaves out every edition of the work itself and paper books. Those of the same category
        // come first, the best sold leading within each group.
        books = world.rows("SELECT * FROM books WHERE work != ? AND mediaType != ? AND shelfStatus "
                           "ORDER BY categoryId = ? DESC, sales DESC",
                           {book.text("work"), int(MediaType::Paper), book.text("categoryId")});
    } else {
        // Offers the viewer what is not yet owned, best score first and then by sales.
        books = world.rows("SELECT * FROM books WHERE mediaType != ? AND shelfStatus AND id NOT IN "
                           "(SELECT bookId FROM ownedBooks WHERE userId = ?) ORDER BY score DESC, sales DESC",
                           {int(MediaType::Paper), call.viewer()});
    }
    return {{"mediaList", call.list(rangeOf(call, books), bookJson)}, {"total", books.size()}};
}

STANDIN_ACTION(freeObtainMedia) {
    const Row book = call.row("books", "mediaId");
    // A serial may cost nothing as a whole yet have a price per unit, so both must be 0.
    if (book.flag("price") || book.flag("priceUnit")) refuse(Status::BadParameter, "这本书不是免费的");
    // Asking again for an owned book succeeds without giving it a second time.
    if (!ownsBook(world, call.user(), book.number("id")))
        giveBook(world, call.user(), book.number("id"), Relation::Free);
    return {};
}
}

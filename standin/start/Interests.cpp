/*
 * Offers the book categories as interests and answers the chosen ones with a few books and the
 * bars of those books. getRecommendTags sends a category's code as tagId, and getTagContentList
 * takes such codes back, separated by commas, and compares them with categoryId. Books are
 * gathered first, because the bars are found through them.
 */
#include "standin/Topic.h"
#include "standin/bars/Bars.h"
#include "standin/books/Books.h"

// The interests of a new reader are the categories of the books.
namespace standin {
namespace {
constexpr int booksForAnInterest = 2;
constexpr qint64 presetBook = Books::tangPoems; // lies on every new shelf already

QJsonObject interestJson(Call& call, const Row& category) {
    // Reckoned from the moment of the call, so both dates move along with it.
    const qint64 created = call.world.daysAgo(365);
    return {{"tagId", category["code"]}, {"tagName", category["name"]}, {"tagType", 1},
            {"isRecommend", 1},          {"createTime", created},       {"lastModifiedTime", created}};
}

// Here isFull says that the book is finished, unlike on the cloud shelf, where it says that the
// user holds the whole book. The flags are turned into 0 and 1 for the client.
QJsonObject interestBookJson(Call& call, const Row& book) {
    return joined(bookJson(call, book), {{"creationDate", book["created"]},
                                         {"lastModifyDate", book["created"]},
                                         {"iosPrice", book["price"]},
                                         {"paperBookPrice", book["listPrice"]},
                                         {"isFull", int(book.flag("isFinished"))},
                                         {"isSupportFullBuy", int(book.flag("isSoldWhole"))},
                                         {"probationProportion", 10}});
}

// Adds to the common fields of a bar its master, looked up by the bar's id, and gives the creation
// date as the last change too.
QJsonObject interestBarJson(Call& call, const Row& bar) {
    return joined(barJson(call, bar), {{"barStatus", 1},
                                       {"barType", 1},
                                       {"creator", masterOf(call.world, bar.number("id"))},
                                       {"createDate", bar["created"]},
                                       {"lastModifiedDate", bar["created"]}});
}
}

STANDIN_ACTION(getRecommendTags) {
    return {{"tagInfoVoList",
             call.list(world.rows("SELECT * FROM bookCategories ORDER BY position"), interestJson)}};
}

STANDIN_ACTION(getTagContentList) {
    Rows books, bars;
    // The limit holds for each category by itself, so three codes bring up to six books, in the
    // order of the codes. Paper books and the preset one are left out inside the query; dropped
    // afterwards, they would use up places.
    for (const QString& category : call.text("tagIds").split(','))
        books += world.rows("SELECT * FROM books WHERE categoryId = ? AND mediaType != ? AND id != ? "
                            "ORDER BY id LIMIT ?",
                            {category, int(MediaType::Paper), presetBook, booksForAnInterest});
    // as_const keeps the loop from detaching the shared list, which would copy it. A book without
    // a bar adds nothing.
    for (const Row& book : std::as_const(books))
        bars += world.rows("SELECT * FROM bars WHERE bookId = ?", {book.number("id")});
    return {{"contentList", QJsonObject{{"mediaList", call.list(books, interestBookJson)},
                                        {"barList", call.list(bars, interestBarJson)}}}};
}
}

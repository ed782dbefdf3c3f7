/*
 * Takes star ratings for books and suggests e-books to somebody who looks at one. Both actions
 * pass the id in the request through readBookId, because the book that comes with the application
 * goes by a name instead of a number.
 */
#include "standin/reading/ReadBook.h"

#include "standin/Topic.h"
#include "standin/books/Books.h"

namespace standin {
STANDIN_TABLE(bookRatings, "userId INTEGER, bookId INTEGER, stars INTEGER, PRIMARY KEY (userId, bookId)")

qint64 readBookId(const Call& call, const QString& parameter) {
    return call.text(parameter) == "tang300" ? Books::tangPoems : call.number(parameter);
}

// The primary key is user and book, so a new rating replaces the user's earlier one.
STANDIN_ACTION(addUserStarComment) {
    world.replace("bookRatings", {{"userId", call.member()},
                                  {"bookId", world.get("books", readBookId(call, "mediaId"))["id"]},
                                  {"stars", call.numberIn("starLevel", 0, 5)}});
    return {};
}

// First what its owners own, then the rest of its category, then what sells.
STANDIN_ACTION(getBuyAlsoBuy) {
    // The count is of people who own both books, so 3 shared owners rank above 2. The comparison
    // of categories yields 1 or 0 and decides between equal counts, for instance among books with
    // no shared owner.
    const Page page =
        call.pageByRange("SELECT * FROM books WHERE mediaType = ?2 AND id != ?1 ORDER BY "
                         "(SELECT count(*) FROM ownedBooks WHERE bookId = books.id AND userId IN "
                         "(SELECT userId FROM ownedBooks WHERE bookId = ?1)) DESC, "
                         "categoryId = (SELECT categoryId FROM books WHERE id = ?1) DESC, sales DESC",
                         {readBookId(call, "mediaId"), MediaType::EBook});
    return {{"mediaList", call.list(page.rows, bookJson)}, {"total", page.total}};
}
}

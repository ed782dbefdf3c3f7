/*
 * Keeps the arrival dates of paper books on presale and derives from them how many copies can be
 * ordered.
 */
#include "standin/books/Presales.h"

#include "standin/Topic.h"
#include "standin/books/Books.h"

namespace standin {
STANDIN_TABLE(presales, "id INTEGER PRIMARY KEY, arrives INTEGER")

STANDIN_SEED(presales, books) {
    const qint64 book = bookTitled(world, "天工开物");
    world.update("books", book, {{"stock", 0}, {"publishDate", world.inDays(18)}});
    world.insert("presales", {{"id", book}, {"arrives", world.inDays(20)}});
}

qint64 presaleArrival(World& world, const Row& book) {
    return world.number("SELECT arrives FROM presales WHERE id = ? AND arrives > ?",
                        {book.number("id"), world.now()});
}

qint64 copiesToOrder(World& world, const Row& book) {
    constexpr qint64 mostPreordered = 99;
    // While the arrival lies ahead, stock is ignored, as it is 0 then; once it has passed, stock
    // counts again, even if the row stays.
    return presaleArrival(world, book) ? mostPreordered : book.number("stock");
}
}

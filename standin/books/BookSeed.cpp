/*
 * Fills the tables of categories, books and owned books from the catalogue and the list of owners.
 * A work in the catalogue yields one set of columns shared by its editions, and each edition
 * becomes a row of books with its own values laid over them. Categories go in before works,
 * because a work names its category and the code is looked up in the table. Owned books are seeded
 * after books and users, as they refer to both.
 */
#include "standin/Topic.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"

#include <QDateTime>

namespace standin {
namespace {
// Of the prefix 979-0, which no book has.
QString isbnOf(qint64 id) {
    // Twelve digits and a check digit make the number, which takes an id of ten digits. For
    // 1900000012 the parts are 190 * 100000 and 12 * 137 = 1644, so the digits are 979019001644.
    const QString digits = "9790" + QString::number(id / 10'000'000 * 100'000 + id % 1000 * 137);
    int sum = 0;
    for (int i = 0; i < digits.size(); ++i)
        sum += digits[i].digitValue() * (i % 2 ? 3 : 1);
    // The digits weigh 1 and 3 in turn. In the example the sum is 102, so the check digit is 10 -
    // 2 = 8. The outer remainder turns 10 into 0 when the sum ends in 0.
    return digits + QString::number((10 - sum % 10) % 10);
}

QVariantMap columnsOfWork(World& world, const QJsonObject& work, const QJsonObject& catalogue) {
    const QString author = work["author"].toString();
    const QJsonObject authors = catalogue["authors"].toObject();
    const QList<Chapter>& chapters = chaptersOf(work["work"].toString());
    const QDate published = QDate::fromString(work["published"].toString(), Qt::ISODate);
    // The ids of authors follow their place among the sorted keys of the catalogue, so adding an
    // author moves the ids of those sorted after. A work without a number of words gets 1000 for
    // each chapter. The last chapter is dated 2 to 61 hours back, depending on the sales.
    QVariantMap columns{{"authorId", 5001 + authors.keys().indexOf(author)},
                        {"authorIntroduction", authors[author].toString()},
                        {"categoryId", world.text("SELECT code FROM bookCategories WHERE name = ?",
                                                  {work["category"].toString()})},
                        {"publishDate", published.startOfDay(Qt::UTC).toMSecsSinceEpoch()},
                        {"clickCnt", work["sales"].toInt() * 7 + 113},
                        {"wordCnt", work["words"].toInt(1000 * int(chapters.size()))}, // of the whole work
                        {"chapterCnt", chapters.size()},
                        {"lastChapterName", chapters.last().title},
                        {"lastChapterDate", world.hoursAgo(work["sales"].toInt() % 60 + 2)},
                        {"isFinished", !work["isRunning"].toBool()},
                        {"isSoldWhole", !work["isRunning"].toBool()},
                        {"canBorrow", work["canBorrow"].toBool()}};
    // These keys have the same names in the catalogue and in the table.
    for (const char* name : {"work", "title", "subTitle", "author", "category", "descs", "recommandWords",
                             "publisher", "score", "sales"})
        columns[name] = work[name].toVariant();
    return columns;
}

void addEditions(World& world, const QJsonObject& work, const QVariantMap& shared) {
    const QJsonArray editions = work["editions"].toArray();
    for (int i = 0; i < editions.size(); ++i) {
        QVariantMap columns = shared;
        columns["listPrice"] = editions[i]["price"].toInt();
        columns["isbn"] = isbnOf(editions[i]["id"].toInteger());
        // Only a pair is linked, each edition to the other; a single edition keeps the default 0.
        if (editions.size() == 2) columns["otherEdition"] = editions[1 - i]["id"].toInteger();
        // Comes last so that the edition's own values replace the shared ones and the ISBN and
        // list price set above. Each key of an edition must therefore be a column of books.
        columns.insert(editions[i].toObject().toVariantMap());
        world.insert("books", columns);
    }
}
}

STANDIN_SEED(books) {
    const QJsonObject catalogue = topicJson("books/catalogue.json").toObject();
    int position = 0;
    for (const QJsonValue category : catalogue["categories"].toArray())
        world.insert("bookCategories", {{"code", category["code"].toString()},
                                        {"name", category["name"].toString()},
                                        {"position", ++position}});
    for (const QJsonValue work : catalogue["works"].toArray())
        addEditions(world, work.toObject(), columnsOfWork(world, work.toObject(), catalogue));
}

STANDIN_SEED(ownedBooks, books, users) {
    for (const QJsonValue owner : topicJson("books/owners.json").toArray()) {
        // The age runs on from the bought books to the gifts, 5.3 days for each title. After two
        // bought books, 5.3 and 10.6 days old, the first gift is 15.9 days old, so no two share a
        // time.
        double age = 0;
        const auto give = [&](const QJsonValue& titles, int relation) {
            for (const QJsonValue title : titles.toArray()) {
                const qint64 time = world.daysAgo(age += 5.3);
                world.insert("ownedBooks", {{"userId", owner["user"].toInteger()},
                                            {"bookId", bookTitled(world, title.toString())},
                                            {"relationType", relation},
                                            {"created", time},
                                            {"changed", time}});
            }
        };
        give(owner["bought"], Relation::Bought);
        give(owner["gifts"], Relation::Gift);
    }
}
}

/*
 * Short ways to a book's page, shared by the tests and tours of e-books and paper books: openBook
 * goes by address, findBook by the taps of a person on the shelf, and chooseRegion works on a
 * paper page already open.
 */
#pragma once

#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/books/Contents.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

namespace Books = standin::Books;
constexpr qint64 lin = standin::People::lin;

// The one id serves as sale id and media id. The kind follows from its size: paperRedChamber and
// higher ids open as paper (3), lower ones as e-books (1), so new test books must keep to that
// order.
inline void openBook(AppTest& phone, qint64 id) {
    const QString text = QString::number(id);
    phone.open(
        "sb://BookStore/BookDetailController",
        {{"saleOrProductID", text}, {"mediaID", text}, {"bookType", id >= Books::paperRedChamber ? 3 : 1}});
}

// As a person comes to it, from the shelf.
inline void findBook(const QString& title, bool isPaper = false) {
    AppTest::tap("书架");
    AppTest::tap("搜索");
    // The kind is chosen before the title is typed, so the search that Return starts already looks
    // for paper books.
    if (isPaper) {
        AppTest::tap("搜索类型");
        AppTest::tap(the("纸书").at(0));
    }
    AppTest::type(title);
    AppTest::press(Qt::Key_Return);
    AppTest::tap(the(title).at(1)); // below the field
}

// From a paper book's page.
inline void chooseRegion(const QStringList& way) {
    AppTest::tap("送至");
    // Regions are tapped from the widest down, as 浙江, 杭州市, 西湖区, because a tap leads to the list of
    // the next level.
    for (const QString& region : way)
        AppTest::tap(region);
}

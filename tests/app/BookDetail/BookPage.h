#pragma once

#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/books/Contents.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

namespace Books = standin::Books;
constexpr qint64 lin = standin::People::lin;

inline void openBook(AppTest& phone, qint64 id) {
    const QString text = QString::number(id);
    phone.open(
        "sb://BookStore/BookDetailController",
        {{"saleOrProductID", text}, {"mediaID", text}, {"bookType", id >= Books::paperRedChamber ? 3 : 1}});
}

// From a paper book's page.
inline void chooseRegion(const QStringList& way) {
    AppTest::tap("送至");
    for (const QString& region : way)
        AppTest::tap(region);
}

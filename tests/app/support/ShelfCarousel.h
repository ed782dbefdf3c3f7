#pragma once

#include "tests/app/support/AppTest.h"

// The cards of reading plans above the shelf.
namespace ShelfCarousel {
// Turns them until one shows the text.
inline bool shows(const QString& text) {
    for (int card = 0; card < 8 && !AppTest::isInSight(text); ++card)
        AppTest::swipe(QPointF(300, 200), AppTest::leftwards);
    return AppTest::isInSight(text);
}

inline void tapOn(AppTest& test, const QString& card, const QString& button) {
    test.open("sb://BookShelf");
    if (!shows(card)) AppTest::giveUp("No card above the shelf shows " + card);
    AppTest::tap(button);
}
}

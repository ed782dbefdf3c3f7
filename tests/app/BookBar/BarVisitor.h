#pragma once

#include "app/BookBar/Bar/ZQBookBarViewController.h"
#include "standin/StandIn.h"
#include "standin/bars/Bars.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

namespace Bars = standin::Bars;
namespace People = standin::People;

// Somebody who goes about in the bars.
struct BarVisitor : AppTest {
    void openSquare();                  // from the discover tab, without the guide
    void enterBar(const QString& name); // by taps, from the square
    void openBar(qint64 bar);
    static ZQBookBarViewController& barPage() { return top<ZQBookBarViewController>(); }
    static QStringList listed(const ZQ50TableViewProxy& list, const char* keyPath);

    // The steps of creating a bar, from the name's page on.
    static void nameBar(const QString& name);
    static void describeBar();
    static void tagBar();
    static void cropFirstPhoto();

    void offerNote(); // in the share pop-up
    qint64 membersOf(qint64 bar);
};

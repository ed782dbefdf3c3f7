#pragma once

#include "app/Reader/Cartoon/ZQCartoonViewController.h"
#include "app/Reader/Cartoon/ZQOriginalCartoonViewController.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/books/Contents.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

// Somebody who reads the stand-in's comics and serials.
struct SerialReading : AppTest {
    static constexpr QPointF leftSide{40, 330}, middle{187, 330}, rightSide{340, 330};
    static constexpr qint64 me = standin::People::su;

    void signInWith(qint64 bells);
    qint64 bells();
    void listOnlyFirst(const int& chapters); // of a serial; more come when the number grows
    void openFromStore(qint64 book);         // by the button of its page
    void openFromCloud(const QString& title);
    void openFromShelf(const QString& title);
    void openUnshelved(qint64 book);       // as from a message
    static QStringList files(qint64 book); // in its folder, whosever they are
    static void removeFiles(qint64 book, const QStringList& names);
    static QString chapterFile(qint64 book, int place, const QString& suffix);

    static void moveTwoFingers(const QPointF& from, const QPointF& way, double gapBefore, double gapAfter);
    static void tapInBars(const Target& button);
    static void chooseChapter(const QString& title); // in the contents

    static ZQEpubContentViewController& novel() {
        return *top<ZQReaderViewController>().contentViewController;
    }
    static int novelChapter() { return novel().currentPageView()->page()->outline->outlineIndex + 1; }
    static void turnToChapterEnd();

    static ZQCartoonViewController& reader() { return top<ZQCartoonViewController>(); }
    static ZQCartoonContentViewController& comic() { return reader().content(); }
    static ZQGridView& grid() { return *comic().gridView(); }
    static std::pair<int, int> comicPlace();   // chapter and page, from 1
    static void pullToEnd(const QPointF& way); // of the strip as it is
};

/*
 * Gives the reader tests a signed-in user, a book on the shelf and short ways to the parts of the
 * open reader. A test first calls one of the read functions; after that the accessors lead from
 * the controller on top to its content, page view and page.
 */
#pragma once

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

// A book of the stand-in's store on lin's shelf, opened from there.
struct StoreBook : AppTest {
    // The right side turns to the next page.
    static constexpr QPointF middle{187, 330}, rightSide{350, 330};

    void shelve(const QString& title, int type = ZQEBook::Bought);
    void read(const QString& title, int type = ZQEBook::Bought);
    void readIllustrated(const QString& chapter); // of the appendix
    void readPreset();
    void readToTheEnd();

    // These look the reader up anew on each call and expect it on top, so close a page that covers
    // it first. Don't keep a page reference across a page turn.
    static ZQReaderViewController& reader() { return top<ZQReaderViewController>(); }
    static ZQEpubContentViewController& content() { return *reader().contentViewController; }
    static ZQPageView& pageView() { return *content().currentPageView(); }
    static ZQBookPage& page() { return *pageView().page(); }
    static QString pageText() { return content().kernel()->getContentByPage(page()); }
    static ReaderControls& callBars();
    static QPointF placeOf(const std::function<bool(const ZQClickResult&)>& isWanted); // on the page
    static QPointF placeOf(engine::ClickType type);
    static QPointF placeOf(engine::LinkType type);
    static void openSearch() { tap(callBars().topToolBar->searchBtn); }
    // The button is on the bars, so they are called first if they are hidden.
    static void openComment() { tap(callBars().bottomView->commentBtn); }
    static void pickPhotos(int count);
};

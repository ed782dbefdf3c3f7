/*
 * Runs the application for the length of one test and finds the way to what its shelf page
 * displays. The constructor starts the launch with a blank user and goes on once a token has
 * arrived; the destructor lets the work die down. The static helpers build on one another: stack
 * leads to tabs, tabs to page, page to cell, and shown reads cell after cell.
 */
#pragma once

#include "app/Common/UserInfo.h"
#include "app/Start/Launch.h"
#include "app/UserCenter/Shelf/Page/BookShelfCell.h"
#include "app/UserCenter/Shelf/Page/BookShelfNewViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/Servers.h"
#include "tests/app/Shelf/Shelf.h"
#include "tests/core/LogCapture.h"

// The application after its first start, on the shelf tab.
struct RunningShelf : Servers, Shelf {
    LogCapture log;
    Launch launch;

    RunningShelf() {
        // Set before the launch so that its animations end at once too. The clock is shared, so
        // the destructor has to reset it for later tests.
        AnimationClock::shared().setFinishesAtOnce(true);
        UserInfo::sharedInstance().initData(*make<UserInfo>());
        launch.start();
        EXPECT_TRUE(waitUntil([] { return !UserInfo::sharedInstance().token.isEmpty(); }));
        settle();
    }
    ~RunningShelf() override {
        Launch::waitUntilIdle(5);
        AnimationClock::shared().setFinishesAtOnce(false);
    }

    static void settle() { UIScreen::mainScreen().settle(); }
    // No time passes, which would make a long press of it.
    static void tap(const UIView* view) {
        // On null this returns from tap with a failure, before the view is used.
        ASSERT_TRUE(view);
        Finger().press(view->convertPointToView(view->bounds().center(), nullptr));
        settle();
    }
    static UINavigationController& stack() { return *ZQRoute::route().navigationController(); }
    static ZQTabBarController& tabs() {
        return static_cast<ZQTabBarController&>(*stack().viewControllers()[0]);
    }
    static BookShelfNewViewController& page() {
        return static_cast<BookShelfNewViewController&>(*tabs().controllerAtIndex(ZQRoute::BookShelf));
    }
    static BookShelfCell* cell(int item) {
        settle();
        return qobject_cast<BookShelfCell*>(page().collectionView->cellForItem({0, item}));
    }
    // "name state" of the books in sight.
    static QStringList shown() {
        QStringList books;
        // The count so far is the next index: after two books cell(2) is asked for, and null ends
        // the loop.
        while (const BookShelfCell* book = cell(books.size()))
            books << book->nameLabel->text() + ' ' + book->stateLabel->text();
        return books;
    }
};

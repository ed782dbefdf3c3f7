#pragma once

#include "app/Common/TabBadgeBusiness.h"
#include "app/Common/UserInfo.h"
#include "app/Home/Tab/HomeController.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Shared/Feed/ZQCommunityFocusAndHotCell.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

struct Home : AppTest {
    static inline const QString newest = "跟着徐霞客，走一段水路"; // of the feed
    static inline const QString community = "sb://Home/CommunityViewController";

    static HomeController& home() {
        return static_cast<HomeController&>(
            *TabBadgeBusiness::currentTabBarController()->controllerAtIndex(0));
    }
    static bool hasDot(int tab) {
        return TabBadgeBusiness::currentTabBarController()->tabBar->viewWithTag(
            TabBadgeBusiness::badgeImageOfIndex(tab)->tag());
    }
    static UIViewController* topPage() { return navigation()->topViewController(); }

    // Taps, and comes back from the page that has opened.
    static void expectOpens(const Target& target, const char* page, const QString& showing = {}) {
        const Ref<UIViewController> before(topPage());
        tap(target);
        EXPECT_STREQ(topPage()->metaObject()->className(), page) << target.description().toStdString();
        if (!showing.isEmpty()) see(showing);
        if (topPage() != before.get()) goBack();
    }

    // The book that comes with the application counts as read at the first start.
    void launchWithoutReadBooks() {
        launch();
        forgetPresetBook();
    }
    static void forgetPresetBook() {
        const auto preset = ZQShelfInterface::lastReadBook();
        preset->lastReadTime = 0;
        ZQShelfInterface::updateLocalEBook(*preset);
    }

    // A book of the store that was read a number of minutes ago; it has no file.
    Ref<ZQEBook> haveRead(const QString& title, int minutesAgo, int type = ZQEBook::Bought) {
        const standin::Row row = seller.world().get("books", standin::bookTitled(seller.world(), title));
        const auto book = ZQEBook::buildEbook();
        book->bookId = row.text("id");
        book->name = title;
        book->cover = seller.address(QUrl(standin::coverOf(row)).path());
        book->type = type;
        book->downloadState = ZQEBook::Downloaded;
        book->lastReadTime = QDateTime::currentSecsSinceEpoch() - 60 * minutesAgo;
        EXPECT_TRUE(ZQDatabaseManager::insertModelWithObject(*book));
        return book;
    }

    // The application as it would be with another first tab.
    void launchWithFirstTab(const QString& link);
};
